namespace Halden.Services.Effects;

/// <summary>The strengths of the effects in one scene.</summary>
public sealed record SceneImageEffectSettings(float lutContribution, float bloomIntensity, float bloomThreshold);
