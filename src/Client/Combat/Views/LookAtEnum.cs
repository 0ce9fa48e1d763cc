namespace Halden.Combat.Views;

/// <summary>When a tower's head follows its target.</summary>
public enum LookAtEnum
{
    None,
    Always,
    Once
}
