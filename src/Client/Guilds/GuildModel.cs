namespace Halden.Guilds;

public sealed class GuildModel(long id, string name)
{
    public long Id { get; } = id;
    public string Name { get; } = name;
}
