/*
 * Creates card views from the template that the settings name, by BaseFactory's methods.
 */
using Engine;
using Halden.App;
using Halden.Ui.Views;

namespace Halden.Ui.Pools;

public sealed class BaseCardViewFactory(Scope container, GameSettings settings) : BaseFactory<BaseCardView>(container), IDefaultBindGlobal
{
    protected override string BlueprintRef => settings.baseCardViewRef;
}
