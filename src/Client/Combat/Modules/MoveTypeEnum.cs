namespace Halden.Combat.Modules;

/// <summary>Ways to move; a tile or tower blocks some of them.</summary>
[Flags]
public enum MoveTypeEnum
{
    None = 0,
    Ground = 1,
    Air = 2,
    Underground = 4,
    All = -1
}
