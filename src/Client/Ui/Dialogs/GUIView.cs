/*
 * Shows and hides an interface object and reports when it is ready and when it is gone. Its state
 * is the object's active flag plus isHidden, which Show and Hide set. Started marks the view ready
 * and calls TryReady, which subclasses may call again; onClosed is raised from Destroyed.
 */
using Engine;
using Halden.App;

namespace Halden.Ui.Dialogs;

/// <summary>Hides by switching its object off; one of high priority only becomes invisible and lives on.</summary>
public class GUIView : Component, IGUIView
{
    bool isHidden, isStarted;

    public event Action<IGUIView>? onReady, onReadyOnce, onClosed;

    public virtual string name { get => Object.Name; set => Object.Name = value; }
    public virtual bool isHighPriority { get; set; }
    /// <summary>Whoever lent it takes it back; it does not close by itself.</summary>
    public bool isPoolObject { get; set; }
    public virtual bool IsReady => isStarted;
    public virtual bool isActive => this.Exists() && Object.Active;
    /// <summary>
    /// A hidden view of high priority is still active, so the active flag alone would not tell.
    /// </summary>
    public virtual bool isShowed => isActive && !isHidden;

    public virtual T? GetComponent<T>() where T : class => Object.Get<T>();

    public virtual void Show()
    {
        isHidden = false;
        Object.Active = true;
        if (isHighPriority) SetVisible(true);
    }

    public virtual void Hide()
    {
        isHidden = true;
        if (isHighPriority) SetVisible(false);
        else Object.Active = false;
    }

    /// <summary>
    /// Does nothing for a view that is already destroyed or is lent from a pool.
    /// </summary>
    public virtual void Close()
    {
        if (!this.Exists() || isPoolObject) return;
        if (isHighPriority) Hide();
        else Object.Active = false;
    }

    public void DisableAndDestroy() => Object.Destroy();

    public virtual void TryReady()
    {
        if (!IsReady) return;
        // Cleared before the call, so a handler that subscribes again meanwhile is kept for the
        // next time.
        var once = onReadyOnce;
        onReadyOnce = null;
        once?.Invoke(this);
        onReady?.Invoke(this);
    }

    protected override void Started()
    {
        isStarted = true;
        TryReady();
    }

    protected override void Destroyed()
    {
        onClosed?.Invoke(this);
        onClosed = null;
    }

    void SetVisible(bool isVisible)
    {
        // Transparency alone would leave the active object catching taps, so all three change
        // together.
        var group = Object.GetOrAddComponent<Group>();
        group.Alpha = isVisible ? 1 : 0;
        group.IsInteractable = isVisible;
        group.CatchesTaps = isVisible;
    }
}
