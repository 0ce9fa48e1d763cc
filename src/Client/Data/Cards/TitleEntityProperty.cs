/*
 * A heading among a card's details: its value is the title whatever the level, and the data may
 * make it a sub-line.
 */
using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

public sealed class TitleEntityProperty : EntityProperty
{
    [DataName("is_sub_property")] readonly bool isSubProperty = false;

    [DataName("title")] public string Title { get; init; } = "";

    public override EntityPropertyTypeEnum PropertyType => EntityPropertyTypeEnum.Title;
    public override bool IsSubProperty => isSubProperty;
    public override string GetValue(int level) => Title;
}
