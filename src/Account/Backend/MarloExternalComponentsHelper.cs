using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Backend;

/// <summary>Something optional that lives as long as the player is signed in.</summary>
public interface IMarloExernalComponent
{
    void Init(IMarloManager manager);
    void UnInit();
}

/// <summary>Knows the optional components; they have to be there before the sign-in.</summary>
public static class MarloExternalComponentsHelper
{
    static readonly List<IMarloExernalComponent> components = [];
    static bool inited;

    /// <summary>Takes the place of a component of the same kind.</summary>
    public static void Add(IMarloExernalComponent component)
    {
        if (inited)
        {
            MarloHelper.Log("MarloExternalComponentsHelper All components are already inited. Cannot add a new one.");
            return;
        }
        if (components.Contains(component)) return;
        if (components.Find(other => other.GetType().IsInstanceOfType(component) || component.GetType().IsInstanceOfType(other)) is { } same) components.Remove(same);
        components.Add(component);
    }

    public static void Init(IMarloManager manager)
    {
        inited = true;
        components.ForEach(component => component.Init(manager));
    }

    public static void RemoveAndUnInit()
    {
        UnInit();
        components.Clear();
    }

    public static void UnInit()
    {
        inited = false;
        components.ForEach(component => component.UnInit());
    }

    public static T? Get<T>() where T : class => components.OfType<T>().FirstOrDefault();

    public static void RemoveAndUnInit<T>() where T : class
    {
        if (Get<T>() is not IMarloExernalComponent component) return;
        components.Remove(component);
        component.UnInit();
    }
}
