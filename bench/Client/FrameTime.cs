namespace Bench.Client;

/// <summary>Frames of the same length, however long they take.</summary>
sealed class FrameTime : TimeProvider
{
    public long Now;
    public override long TimestampFrequency => 30;
    public override long GetTimestamp() => Now;
}
