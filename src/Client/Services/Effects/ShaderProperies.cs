/*
 * Gives each shader property a small number that stands for its name while the process runs. The
 * static field initialisers pass every name through Id, which appends it to one list and returns
 * its position there; NameOf goes the other way by indexing that list. The numbers therefore
 * follow the order of declaration and shift when a field is inserted, so they must not be saved or
 * sent elsewhere. Keywords take no part in this and stay plain constant texts.
 */
namespace Halden.Services.Effects;

/// <summary>The names that shaders answer to: keywords as texts, properties as numbers that hold for the whole process.</summary>
public static class ShaderProperies
{
    public const float COLOR_COLUMN_SHIFT = 0.03125f;

    /// <summary>
    /// Constants are copied into the code that uses them, so reading one doesn't run the
    /// initialisers below.
    /// </summary>
    public const string
        _ImgEffectQualityLow = "_QUALITY_LOW",
        _ImgEffectQualityMid = "_QUALITY_MID",
        _ImgEffectQualityHigh = "_QUALITY_HIGH",
        _AlphaFillUpMode = "_ALPHA_FILL_UP",
        USE_VOLUME_LIGHT = "USE_VOLUME_LIGHT",
        Grid_key = "SHOW_GRID";

    /// <summary>
    /// Must stay above the fields that call Id: static initialisers run in textual order, and
    /// further down the list would still be null at the first call, so the whole type would fail to
    /// load.
    /// </summary>
    static readonly List<string> names = [];

    /// <summary>
    /// The first four names get 0 to 3 and the next four 4 to 7, so UvShift below becomes 8.
    /// </summary>
    public static readonly int[]
        _gWeight = [Id("_gWeight0"), Id("_gWeight1"), Id("_gWeight2"), Id("_gWeight3")],
        _gOffset = [Id("_gOffset0"), Id("_gOffset1"), Id("_gOffset2"), Id("_gOffset3")];

    /// <summary>
    /// The quoted text is what NameOf returns, whatever the field is called: VolumeLightColor
    /// yields "_LightColor". A field can be renamed freely, a text only together with whatever
    /// looks it up.
    /// </summary>
    public static readonly int
        UvShift = Id("_UvShift"),
        _PixelOffset = Id("_PixelOffset"),
        _HalfPixelSize = Id("_HalfPixelSize"),
        _KawaseFilterIteration = Id("_KawaseFilterIteration"),
        _BlurTintColor = Id("_BlurTintColor"),
        _OutlineSizeX = Id("_OutlineSizeX"),
        _OutlineSizeY = Id("_OutlineSizeY"),
        _AlphaThreshold = Id("_AlphaThreshold"),
        _OutlineColor = Id("_OutlineColor"),
        _OutlineColor1 = Id("_OutlineColor1"),
        _OutlineColor2 = Id("_OutlineColor2"),
        _OutlineColor3 = Id("_OutlineColor3"),
        _OutlineColor4 = Id("_OutlineColor4"),
        _BloomTreshold = Id("_BloomTreshold"),
        _BloomIntensity = Id("_BloomIntensity"),
        _BloomTint = Id("_BloomTint"),
        _WinBloomIntensity = Id("_WinBloomIntensity"),
        _WinBloomTint = Id("_WinBloomTint"),
        _ReflectionTex = Id("_ReflectionTex"),
        _LutTex = Id("_LutTex"),
        _LutContribution = Id("_LutContribution"),
        _SpeedZ = Id("_SpeedZ"),
        _Scale = Id("_Scale"),
        VolumeLightColor = Id("_LightColor"),
        VolumeLightDirection = Id("_LightDirection"),
        AmbientColor = Id("_AmbientColor"),
        AmbientColor_Static = Id("_AmbientColor_Static"),
        LightColor_Static = Id("_LightColor_Static"),
        LightDirection_Static = Id("_LightDirection_Static"),
        Write_Alpha_Value = Id("_AlphaChanelValue"),
        Light_Intensity_Static = Id("_Light_Intensity_Static"),
        Recolor_Color = Id("_Recolor"),
        Rarity_Value = Id("_Rarity_Value"),
        Rarity_RimColor = Id("_Rarity_RimColor"),
        SpecularColor = Id("_SpecularColor"),
        Glossiness = Id("_Glossiness"),
        RimColor = Id("_RimColor"),
        RimAmount = Id("_RimAmount"),
        RimThreshold = Id("_RimThreshold"),
        HalftoneTex = Id("_HalftoneTex"),
        HalftoneColor = Id("_HalftoneColor"),
        HalftoneScale = Id("_Halftone_Scale"),
        ShadowIntensity = Id("_ShadowIntensity"),
        LightDir4 = Id("_LightDir4"),
        OutlineColorOuter = Id("_Color_Outer"),
        ColorG = Id("_ColorG"),
        ColorR = Id("_ColorR"),
        MainTex = Id("_MainTex"),
        OutlineSizeInner = Id("_Size_Inner"),
        OutlineColorInner = Id("_Color_Inner"),
        OutlineSizeOuter = Id("_Size_Outer"),
        OutlineShiftInnerX = Id("_Shift_Inner_X"),
        OutlineShiftInnerY = Id("_Shift_Inner_Y"),
        OutlineShiftOuterX = Id("_Shift_Outer_X"),
        OutlineShiftOuterY = Id("_Shift_Outer_Y"),
        BackTex = Id("_BackTex"),
        PulseSelectionIntensity = Id("_PulseSelectionIntensity"),
        PulseSelectionSpeed = Id("_PulseSelectionSpeed"),
        PulseSelectionColor = Id("_PulseSelectionColor"),
        RawImageMaskCorrection = Id("_MaskCorrection"),
        ArcadeProgressBarSpeed = Id("_Speed"),
        ArcadeProgressBarSaturate = Id("_Saturate"),
        DisplayLinePos = Id("_DisplayLinePos"),
        DisplayLineStrength = Id("_DisplayLineStrength"),
        DisplayOnOff = Id("_DisplayOnOff"),
        FlashStrength = Id("_Strength");

    /// <summary>
    /// Takes only numbers that Id has given out; a negative or larger one throws
    /// ArgumentOutOfRangeException.
    /// </summary>
    public static string NameOf(int id) => names[id];

    /// <summary>
    /// Doesn't look for an earlier entry, so a name registered twice would get two different
    /// numbers. Each is to be declared once and its field shared.
    /// </summary>
    static int Id(string name)
    {
        names.Add(name);
        return names.Count - 1;
    }
}
