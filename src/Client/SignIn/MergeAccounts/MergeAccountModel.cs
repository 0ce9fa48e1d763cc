namespace Halden.SignIn.MergeAccounts;

/// <summary>One of two accounts, as the player knows it.</summary>
public sealed record MergeAccountModel(string Id, string LastVisitDiff, string Nickname, int Level, int Rating, long Soft, long Hard);
