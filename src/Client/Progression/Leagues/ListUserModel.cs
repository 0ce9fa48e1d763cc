using Halden.Common;

namespace Halden.Progression.Leagues;

/// <summary>A row of a leaderboard.</summary>
public sealed record ListUserModel(PlayerId UserId, int Position);
