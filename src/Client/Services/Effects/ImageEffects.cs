using System.Numerics;
using Engine;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Halden.Services.Effects;

/// <summary>
/// Owns the texture that a 3D scene and the previews are drawn into, and finishes its picture with outline and bloom.
/// For the interface it freezes the scene into a blurred backdrop and lets the scene's camera rest.
/// </summary>
/// <param name="shopCamera">Sees the 3D scene. Where there are only previews, it is the preview camera itself.</param>
/// <param name="screenImage">Shows the scene or its backdrop, if anybody is to see them.</param>
public sealed class ImageEffects(Camera shopCamera, Camera previewCamera, LiveImage? screenImage = null) : Component, ILateTickable
{
    public enum BlurTextureBakeState { NotInBuffer, WaitForBlur, Ready }

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Bloom and blur are on.</summary>
    public bool useBlum = true;

    /// <summary>0 on an axis follows the window.</summary>
    public (int X, int Y) targetSize;

    public BlurSettings blurSettings = new();
    public OutlineSettings outlineSettings = new();
    public BloomSettings bloomSettings = BloomSettings.defaultSettings;

    [ZInject] readonly Screen screen = null!;
    RenderTexture? mainCameraRT, downsampleRt;
    (int X, int Y) wantedSize;
    Vector2 lastScreenSize;
    (BloomSettings Settings, BlurSettings.BlurFilter Filter)? appliedBloom;

    public ImageEffectsMode Mode { get; private set; }
    public BlurTextureBakeState BlurBakeState { get; private set; }
    public string QualityKeyword { get; private set; } = ShaderProperies._ImgEffectQualityLow;
    public SceneImageEffectSettings? DefaultSceneSettings { get; private set; }

    /// <summary>There while the component is enabled.</summary>
    public RenderTexture GetMainRT() => mainCameraRT!;

    public void Set3dMode() => Show3d(outlineSettings.normalSize);

    public void SetUIMode()
    {
        Mode = ImageEffectsMode.ModeUI;
        previewCamera.Object.Active = true;
        SetOutline(outlineSettings.previewSize);
        if (BlurBakeState != BlurTextureBakeState.NotInBuffer) return;
        // The texture still holds the scene's last picture; from the next frame on the previews are drawn into it.
        if (downsampleRt != null) Copy(GetMainRT(), downsampleRt, null);
        BlurBakeState = BlurTextureBakeState.WaitForBlur;
    }

    public void EnableOutLine()
    {
        EngineConsole.Log("Enable outline");
        outlineSettings.color = SKColors.White;
        ApplyQuality(outlineSettings.outlineQuality);
        Set3dMode();
    }

    public void DisableOutLine()
    {
        EngineConsole.Log("Disable outline");
        outlineSettings.color = SKColors.Empty;
        ApplyQuality(OutlineSettings.OutlineQuality.Low);
        Show3d(outlineSize: 0);
    }

    /// <param name="size">An axis that is not above 0 follows the window.</param>
    public void Resize((int X, int Y) size)
    {
        wantedSize = size;
        lastScreenSize = screen.Pixels;
        int width = size.X > 0 ? size.X : (int)screen.Pixels.X, height = size.Y > 0 ? size.Y : (int)screen.Pixels.Y;
        int divisor = (int)blurSettings.blurDownsample;
        mainCameraRT ??= CreateRT(width, height);
        mainCameraRT.Resize(width, height);
        if (useBlum) ResizeBackdrop(Math.Max(1, width / divisor), Math.Max(1, height / divisor));
    }

    public void ResetSize() => Resize((0, 0));

    public void LateTick()
    {
        if (screen.Pixels != lastScreenSize) Resize(wantedSize);
        if (BlurBakeState == BlurTextureBakeState.WaitForBlur) BakeBlur();
        if (useBlum && appliedBloom != (bloomSettings, blurSettings.blurFilter))
        {
            appliedBloom = (bloomSettings, blurSettings.blurFilter);
            GetMainRT().Filter = MakeBloom();
        }
        screenImage?.Texture = Mode == ImageEffectsMode.ModeUI ? downsampleRt : mainCameraRT;
    }

    protected override void Enabled()
    {
        DefaultSceneSettings ??= new(0, bloomSettings.intensity, bloomSettings.treshold);
        Resize(targetSize);
        previewCamera.Target = mainCameraRT;
        shopCamera.Target = mainCameraRT;
        ApplyQuality(outlineSettings.outlineQuality);
        Set3dMode();
    }

    protected override void Disabled()
    {
        // A camera without a texture would draw into the window.
        previewCamera.Object.Active = false;
        shopCamera.Object.Active = false;
        previewCamera.Target = null;
        shopCamera.Target = null;
        screenImage?.Texture = null;
        mainCameraRT?.Dispose();
        downsampleRt?.Dispose();
        downsampleRt = null;
        mainCameraRT = null;
        appliedBloom = null;
    }

    void Show3d(float outlineSize)
    {
        Mode = ImageEffectsMode.Mode3d;
        BlurBakeState = BlurTextureBakeState.NotInBuffer;
        if (previewCamera != shopCamera) previewCamera.Object.Active = false;
        shopCamera.Object.Active = true;
        SetOutline(outlineSize);
    }

    void SetOutline(float size)
    {
        outlineSettings.size = size;
        previewCamera.HasOutlines = size > 0 && outlineSettings.color.Alpha > 0;
        shopCamera.HasOutlines = previewCamera.HasOutlines;
        previewCamera.OutlineScale = size;
        shopCamera.OutlineScale = size;
    }

    void ApplyQuality(OutlineSettings.OutlineQuality quality) => QualityKeyword = quality switch
    {
        OutlineSettings.OutlineQuality.High => ShaderProperies._ImgEffectQualityHigh,
        OutlineSettings.OutlineQuality.Mid => ShaderProperies._ImgEffectQualityMid,
        _ => ShaderProperies._ImgEffectQualityLow,
    };

    void BakeBlur()
    {
        BlurBakeState = BlurTextureBakeState.Ready;
        if (previewCamera != shopCamera) shopCamera.Object.Active = false;
        if (downsampleRt == null) return;
        float spread = BlurKernel.Spread(blurSettings.blurFilter);
        using var blur = SKImageFilter.CreateBlur(spread, spread, SKShaderTileMode.Clamp);
        using var tint = SKColorFilter.CreateBlendMode(blurSettings.blurTint, SKBlendMode.Modulate);
        using var paint = new SKPaint { ImageFilter = blur, ColorFilter = tint };
        Copy(downsampleRt, downsampleRt, paint);
    }

    /// <summary>The bright parts, blurred, are added to the picture.</summary>
    SKImageFilter MakeBloom()
    {
        var (tint, treshold, intensity, downSample) = bloomSettings;
        using var brightParts = SKColorFilter.CreateColorMatrix(
        [
            tint.Red / 255f, 0, 0, 0, 0,
            0, tint.Green / 255f, 0, 0, 0,
            0, 0, tint.Blue / 255f, 0, 0,
            .3f * intensity, .59f * intensity, .11f * intensity, 0, -treshold * intensity,
        ]);
        float spread = BlurKernel.Spread(blurSettings.blurFilter) * downSample;
        using var bright = SKImageFilter.CreateColorFilter(brightParts);
        using var glow = SKImageFilter.CreateBlur(spread, spread, bright);
        return SKImageFilter.CreateBlendMode(SKBlendMode.Plus, null, glow);
    }

    /// <summary>By way of a scratch surface, so source and destination may be one texture.</summary>
    static void Copy(RenderTexture source, RenderTexture destination, SKPaint? paint)
    {
        if (source.Image?.ToRasterImage(true) is not { } picture) return;
        using var scratch = SKSurface.Create(new SKImageInfo(destination.Width, destination.Height));
        scratch.Canvas.DrawImage(picture, SKRect.Create(destination.Width, destination.Height), smooth, paint);
        destination.Show(scratch.Snapshot());
    }

    static RenderTexture CreateRT(int width, int height)
    {
        EngineConsole.Log($"Create RT for image effects ({width}x{height}x24)");
        return new(width, height);
    }

    /// <summary>A backdrop that was baked can't be baked again, since its camera rests: it is stretched.</summary>
    void ResizeBackdrop(int width, int height)
    {
        var resized = downsampleRt == null ? CreateRT(width, height) : new(width, height);
        if (downsampleRt != null) Copy(downsampleRt, resized, null);
        downsampleRt?.Dispose();
        downsampleRt = resized;
    }
}
