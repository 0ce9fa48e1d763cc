/*
 * Play only notes the clip, its target and the starting time; each Tick then works out the frame
 * from the time passed, so a slow stretch skips frames instead of delaying the film.
 */
namespace Engine;

/// <summary>Plays a clip into a texture, over and over.</summary>
public sealed class VideoPlayer : Component, ITickable
{
    VideoClip? clip;
    RenderTexture? target;
    double start;
    int shown;

    public void Play(VideoClip clip, RenderTexture target)
    {
        this.clip = clip;
        this.target = target;
        start = Loop.Current.Clock.Unscaled;
        // No frame has this number, so the next Tick shows even frame 0.
        shown = -1;
    }

    public void Stop() => clip = null;

    public void Tick()
    {
        // Decodes only when the frame number changes, and does nothing without a clip.
        if (clip?.FrameAt(Loop.Current.Clock.Unscaled - start) is not { } frame || frame == shown) return;
        shown = frame;
        target!.Show(clip.Decode(frame));
    }
}
