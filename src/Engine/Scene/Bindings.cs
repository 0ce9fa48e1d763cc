using Autofac;
using Autofac.Builder;

namespace Engine;

/// <summary>The ways in which installers bind a class. Each binds it under its own type and all its interfaces, with its marked fields filled.</summary>
public static class Bindings
{
    internal const string Early = "early";
    static readonly Type[] contracts = [typeof(IInitializable), typeof(IEarlyTickable), typeof(ITickable), typeof(ILateTickable)];

    /// <summary>One object in the scope: made with it when the class has a contract, else when first asked for.</summary>
    public static void Single<T>(this ContainerBuilder builder) where T : class => builder.Single(typeof(T));

    public static void Single(this ContainerBuilder builder, Type type)
    {
        builder.SingleOnRequest(type);
        if (contracts.Any(contract => contract.IsAssignableFrom(type))) ((List<Type>)builder.Properties[Early]!).Add(type);
    }

    /// <summary>One object in the scope, made by a method when first asked for.</summary>
    public static void Single<T>(this ContainerBuilder builder, Func<Scope, T> make) where T : class =>
        builder.Register(context => make(context.Resolve<Scope>())).AsSingle();

    /// <summary>One object in the scope, never made before something asks for it, whatever its contracts.</summary>
    public static void SingleOnRequest<T>(this ContainerBuilder builder) where T : class => builder.SingleOnRequest(typeof(T));

    /// <summary>A new object for every request.</summary>
    public static void Each<T>(this ContainerBuilder builder) where T : class =>
        builder.RegisterType<T>().AsSelf().AsImplementedInterfaces().OnActivated(made => made.Context.Resolve<Scope>().Fill(made.Instance));

    static void SingleOnRequest(this ContainerBuilder builder, Type type) => builder.RegisterType(type).AsSingle();

    static void AsSingle<T, TData>(this IRegistrationBuilder<T, TData, SingleRegistrationStyle> binding) where T : class where TData : IConcreteActivatorData =>
        binding.AsSelf().AsImplementedInterfaces().SingleInstance().ExternallyOwned()
            .OnActivated(made => made.Context.Resolve<Scope>().Activate(made.Instance));
}
