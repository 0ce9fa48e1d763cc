/*
 * A line of plain text in a card's details; the level is ignored, and it never belongs to the line
 * before.
 */
using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

public sealed class TextEntityProperty : EntityProperty
{
    [DataName("text")] public string Text { get; init; } = "";

    public override EntityPropertyTypeEnum PropertyType => EntityPropertyTypeEnum.Text;
    public override bool IsSubProperty => false;
    public override string GetValue(int level) => Text;
}
