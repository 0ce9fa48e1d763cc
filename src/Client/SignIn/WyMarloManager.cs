using Quillfen.Kinlay.Backend;

namespace Halden.SignIn;

/// <summary>The client of the account service for this game.</summary>
public sealed class WyMarloManager(MarloManagerInitParams initParams) : MarloManager<MarloUser, WyKinProjectData>(initParams);
