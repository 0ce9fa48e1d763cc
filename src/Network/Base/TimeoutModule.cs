namespace Quillfen.Network.Base;

/// <summary>A time limit, looked at once a frame. It runs out at most once for each start.</summary>
public class TimeoutModule(ITickProvider tickProvider, TimeProvider time)
{
    long lastTime;
    bool reached;

    public event Action? OnTimeout;

    /// <summary>In milliseconds.</summary>
    public uint Timeout { get; set; }
    public bool Active { get; private set; }

    public bool TimeoutReached
    {
        get
        {
            Check();
            return reached;
        }
    }

    public void Start()
    {
        if (Active) throw new InvalidOperationException("TimeoutModule double start attempt");
        Active = true;
        reached = false;
        UpdateTime();
        tickProvider.OnTick += Check;
    }

    public void Stop()
    {
        Active = false;
        tickProvider.OnTick -= Check;
    }

    /// <summary>Stops, and forgets that the time ran out.</summary>
    public void Reset()
    {
        Stop();
        reached = false;
    }

    /// <summary>The time begins anew.</summary>
    protected void UpdateTime()
    {
        if (!Active) throw new InvalidOperationException("Try to update TimeoutModule in passive state");
        lastTime = time.GetTimestamp();
    }

    void Check()
    {
        if (!Active || time.GetElapsedTime(lastTime).TotalMilliseconds < Timeout) return;
        Stop();
        reached = true;
        OnTimeout?.Invoke();
    }
}
