/*
 * Points the player at a map cell in one of two ways, chosen once from the card id. With a card,
 * Run and OnEnd both hand over to the base class. Without one, the step puts up its own selection
 * mark and returns Infinity, so the mark stays until OnEnd destroys it.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Scenarios.Hand;
using Halden.Ui;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>Leads a card to a cell. Without a card it only marks the cell, until it is ended.</summary>
[method: DataName("MapPointer")]
public sealed class MapPointerStep(MapPointerStepData data) : CardToMapStep(data.cardId, data.Cell.X, data.Cell.Y, data.mode)
{
    readonly bool hasCard = !CardId.IsNullOrEmpty(data.cardId);
    CellSelection? mark;

    protected override async Task<Result> Run(CancellationToken token)
    {
        if (hasCard) return await base.Run(token);
        mark = Assetry.InstantiateSync<CellSelection>(settings.cellSelectionRef, guiController.GetRoot(UILayerEnum.Main)!.Object);
        mark.Object.Index = 0;
        // Worked out anew each frame, because the cell's place in pixels follows the camera. With
        // the same cell at both corners, .5 cells either way from its middle covers one whole
        // cell.
        EachFrame(time => mark.Show(CellArea.Of(world.MainCamera!, cell, cell, reach: .5f), time), token);
        return Result.Infinity;
    }

    protected override void OnEnd()
    {
        mark?.Object.Destroy();
        if (hasCard) base.OnEnd();
    }
}

public sealed class MapPointerStepData : IData
{
    /// <summary>Whether another card, and whether another cell, is refused.</summary>
    public enum StrictModeEnum
    {
        [DataName("AllFree")] AllFree,
        [DataName("CardFreePosStrict")] CardFreePosStrict,
        [DataName("CardStrictPosFree")] CardStrictPosFree,
        [DataName("AllStrict")] AllStrict,
    }

    [DataName("card_name")] public CardId cardId;
    [DataName("mode")] public StrictModeEnum mode;
    [DataName("coord")] public int[] position = [];

    /// <summary>
    /// Needs two numbers, x before y. The step's constructor reads it, so the empty default throws
    /// there, before Run.
    /// </summary>
    public MapCell Cell => new(position[0], position[1]);
}
