namespace Server.Host;

/// <summary>Beside <see cref="AnswersAttribute"/>: the command is refused unless the server is in <see cref="DeveloperMode"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DeveloperOnlyAttribute : Attribute;
