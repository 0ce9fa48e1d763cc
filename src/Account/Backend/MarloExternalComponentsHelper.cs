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
    [ThreadStatic] static List<IMarloExernalComponent>? known;
    [ThreadStatic] static bool inited;

    static List<IMarloExernalComponent> Components => known ??= [];

    /// <summary>Takes the place of a component of the same kind.</summary>
    public static void Add(IMarloExernalComponent component)
    {
        if (inited)
        {
            MarloHelper.Log("MarloExternalComponentsHelper All components are already inited. Cannot add a new one.");
            return;
        }
        if (Components.Contains(component)) return;
        var sameKind = Components.Find(other =>
            other.GetType().IsInstanceOfType(component) || component.GetType().IsInstanceOfType(other));
        if (sameKind != null) Components.Remove(sameKind);
        Components.Add(component);
    }

    public static void Init(IMarloManager manager)
    {
        inited = true;
        Components.ForEach(component => component.Init(manager));
    }

    public static void RemoveAndUnInit()
    {
        UnInit();
        Components.Clear();
    }

    public static void UnInit()
    {
        inited = false;
        Components.ForEach(component => component.UnInit());
    }

    public static T? Get<T>() where T : class => Components.OfType<T>().FirstOrDefault();

    public static void RemoveAndUnInit<T>() where T : class
    {
        if (Get<T>() is not IMarloExernalComponent component) return;
        Components.Remove(component);
        component.UnInit();
    }
}
