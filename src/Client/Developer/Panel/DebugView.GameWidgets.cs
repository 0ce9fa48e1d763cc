/*
 * Defines the kinds of Widget whose choices or values come from game services or from the server.
 * GetBlueprintRef names the view to create, and ShowAndWait gets that view's object, fills it and
 * lasts until the developer has answered or closed it, so the two have to agree on the type of the
 * view. Widgets with one question leave the waiting and the action to RunWithAnswer, while the
 * card, money and gacha widgets wait by themselves. Services are fetched at each showing, because
 * these nested classes have no injected fields.
 */
using System.Globalization;
using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Wallet;
using Halden.Developer.Commands;
using Halden.Developer.Inputs;
using Halden.Net;
using Halden.Shops.SlotMachine;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Developer.Panel;

// The kinds of function that take what they offer from the game or from its server.
public sealed partial class DebugView
{
    public sealed class MapListWidget(string group, string name, string desc, string? icon, Action<string> action, string? defaultValue = null)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugDropdownListViewRef;

        public override Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            // Made into an array because it is used twice, for the search of the default and for
            // the list itself.
            string[] maps = [.. TheGame.GetClass<MapService>().GetMapIds()];
            // IndexOf gives -1 for a default that is null or not in the list, and Max turns that
            // into the first entry. With maps a, b and c, the default "c" gives 2 and "x" gives 0.
            int chosen = Math.Max(0, Array.IndexOf(maps, defaultValue));
            return RunWithAnswer(view!.Get<DebugDropdownListView>()!.SetValues(maps, chosen), action, token);
        }
    }

    public sealed class SlotPatternListWidget(string group, string name, string desc, string? icon, Action<string> action)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugDropdownListViewRef;

        public override Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            // Ordinal order does not depend on the language of the machine, so the patterns stand
            // in the same order everywhere.
            var patterns = TheGame.GetClass<SlotsService>().GetAllPatternIds().Order(StringComparer.Ordinal);
            return RunWithAnswer(view!.Get<DebugDropdownListView>()!.SetValues(patterns, 0), action, token);
        }
    }

    /// <summary>Asks for a card, then for an amount.</summary>
    public sealed class CardListWidget(string group, string name, string desc, string? icon, Action<string, int> action)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugDropdownListViewRef;

        public override async Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            var cards = TheGame.GetClass<CardService>().GetCards().Select(card => card.Id.Value!).Order(StringComparer.Ordinal);
            // Awaited here and not through RunWithAnswer, because this answer only leads to the
            // second question. Without a confirmation the action never runs.
            var (cardId, isConfirmed) = await view!.Get<DebugDropdownListView>()!.SetValues(cards, 0).WaitResult(token);
            if (!isConfirmed) return;

            // Only hidden, not destroyed: the view belongs to the caller, and its parent is still
            // needed to place the second question beside it.
            view.Active = false;
            // A helper that is in no table. It keeps the texts of this widget and captures cardId,
            // so that its one number completes the call of action. OnRunning is handed on because
            // the action is run by the inner widget, not by this one.
            var amount = new IntegerWidget(Group, Name, Description, Icon, value => action(cardId, value)) { OnRunning = OnRunning };
            var field = TheGame.InstantiateBlueprint<Component>(amount.GetBlueprintRef(TheGame.GetClass<GameSettings>()), view.Parent).Object;
            try
            {
                await amount.ShowAndWait(field, token);
            }
            finally
            {
                // The field was created here, so it is destroyed here, also when the wait is
                // cancelled or throws.
                field.Destroy();
            }
        }
    }

    public sealed class OffersListWidget(string group, string name, string desc, string? icon, string toggleText, Action<string, bool> action)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugDropdownListViewRef;

        public override async Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            // Asked before the toggle is created, so a question that fails or is cancelled leaves
            // no toggle behind.
            var reply = await TheGame.GetClass<ServerQuestions>().Ask<OnDebugAllOffersCommand>(new DebugGetAllOffersCommand(), token);
            // Created without a parent; it gets its place when it is added to the dropdown below.
            var toggle = TheGame.InstantiateBlueprint<DebugToggleView>(TheGame.GetClass<GameSettings>().debugToggleViewRef, null);
            var dropdown = view!.Get<DebugDropdownListView>()!.SetValues(reply.offers, 0);
            dropdown.AddAdditionalWidget(toggle);
            toggle.SetLabel(toggleText);
            // The lambda reads the toggle when the answer is given, so the switch counts as it
            // stands then and not as it stood when the dialog opened.
            await RunWithAnswer(dropdown, offerId => action(offerId, toggle.IsOn), token);
        }
    }

    public sealed class ScenarioListWidget(string group, string name, string desc, string? icon, Action<string> action, string? defaultValue = null)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugScenarioListViewRef;

        /// <summary>
        /// The developer types a number from the list, but action receives the mission's id,
        /// because the view's GetResult translates it. A default therefore has to be such a number
        /// too, for example "0".
        /// </summary>
        public override Task ShowAndWait(SceneObject? view, CancellationToken token) =>
            RunWithAnswer(view!.Get<DebugScenarioListView>()!.SetContentType(ContentType.Integer).SetText(defaultValue), action, token);
    }

    /// <summary>Adds to any currency, as often as the developer likes.</summary>
    public sealed class SetMoneyWidget(string group, string name, string desc, string? icon) : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugKeyValueListViewRef;

        public override Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            var wallet = TheGame.GetClass<WalletController>();
            // The data names used as keys come back through onAction as the currency, and go
            // unchanged into the item that is sent.
            var amounts = Enum.GetValues<CurrencyTypeEnum>()
                .Where(currency => currency != CurrencyTypeEnum.Unknown)
                .Select(currency => KeyValuePair.Create(currency.ToDataName(), wallet.GetMoney(currency).ToString(CultureInfo.InvariantCulture)));
            var rows = view!.Get<DebugKeyValueListView>()!;
            rows.SetValues(amounts, ContentType.Integer, "Add");
            // Each press runs Add once more while the view stays open; only closing it or the
            // token ends the task.
            rows.onAction += (currency, amount) => Run(() => Add(currency, amount, token));
            return rows.WaitClose(token);
        }

        static void Add(string currency, string amount, CancellationToken token)
        {
            // Text that is empty, or a number too large for an int, is refused here, and nothing
            // is sent.
            if (!int.TryParse(amount, CultureInfo.InvariantCulture, out int count))
            {
                EngineConsole.LogError($"'{amount}' is no amount");
                return;
            }
            // The count is added to the balance and does not replace it: with 500 held, an amount
            // of 200 asks for 700 in all.
            var money = new ItemData(RewardTypeEnum.Currency, count) { item = currency };
            TheGame.GetClass<QvCommandServer>().SendCommandAndForget(new DebugApplyRewardsCommand(money), token);
        }
    }

    /// <summary>Shows the server's counters of chance.</summary>
    public sealed class GachaWidget(string group, string name, string desc, string? icon) : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugLabelViewRef;

        public override async Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            // The counters are read once, so the label shows them as they were when it opened.
            var reply = await TheGame.GetClass<ServerQuestions>().Ask<OnGachaValuesCommand>(new GetGachaValuesCommand(), token);
            var label = view!.Get<DebugLabelView>()!;
            label.SetText(string.Concat(reply.data.Select(counter => Describe(counter.Key, counter.Value))));
            await label.WaitClose(token);
        }

        /// <summary>
        /// The key stands inside markup, so it goes through Markup.Plain to be shown as text.
        /// </summary>
        static string Describe(string key, GachaData counter) =>
            $"<align=\"center\">{Markup.Plain(key)}</align>\n lastDecay:  {counter.lastDecay}\n value:  {counter.value}\n\n";
    }
}
