namespace Halden.Match.Training;

/// <summary>The board is prepared: the match shall begin on it.</summary>
public sealed class OnTrainingPrepareEnd;

/// <summary>A saved board shall take the place of the present one. It is known to fit the map.</summary>
public sealed record OnTrainingPrepareLoadState(TrainingMapData Map);
