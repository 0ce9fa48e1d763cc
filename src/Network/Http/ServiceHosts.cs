namespace Quillfen.Network.Http;

/// <summary>The hosts of the maker's services, as content/hosts.json names them for this deployment.</summary>
/// <param name="ReserveDomain">Every host on the default domain is reachable under the same name here.</param>
/// <param name="AccountLabel">The first part of the account service's host, which a domain follows.</param>
public sealed record ServiceHosts(
    string DefaultDomain, string ReserveDomain, string AccountLabel, string AccountDev,
    string Statistics, string StatisticsDev, string StaticDev, string Logs, string LogsDev);
