/*
 * Hooks a check into the text field on the same object while enabled, and answers each refused
 * character with a null character.
 */
using System.Globalization;
using Engine;

namespace Halden.Ui.Components;

/// <summary>Beside a text field: lets only characters pass that a name should have.</summary>
public sealed class DefaultInputValidator : Component
{
    /// <summary>
    /// Emoji beyond the basic plane arrive as two surrogates, so both halves are refused.
    /// </summary>
    static readonly UnicodeCategory[] disabledCategories =
    [
        UnicodeCategory.OtherSymbol, UnicodeCategory.Surrogate, UnicodeCategory.ModifierSymbol, UnicodeCategory.NonSpacingMark, UnicodeCategory.LineSeparator,
    ];

    /// <summary>
    /// A space is refused only at index 0, so names may contain spaces but not have one typed at
    /// the start.
    /// </summary>
    public static bool IsValidChar(string text, int charIndex, char addedChar) =>
        !disabledCategories.Contains(char.GetUnicodeCategory(addedChar)) && !(addedChar == ' ' && charIndex == 0);

    public static char OnValidateInput(string text, int charIndex, char addedChar) => IsValidChar(text, charIndex, addedChar) ? addedChar : '\0';

    protected override void Enabled() => Object.Get<TextField>()!.Validating += OnValidateInput;
    protected override void Disabled() => Object.Get<TextField>()!.Validating -= OnValidateInput;
}
