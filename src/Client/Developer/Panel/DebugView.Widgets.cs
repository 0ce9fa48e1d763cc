/*
 * Defines the kinds of console function, from a plain button to fields for numbers and texts. A
 * widget names the template of the view it needs, and the console creates that view and passes it
 * to ShowAndWait; a widget without a template gets null. The input kinds set up their view, wait
 * for the answer, and pass a confirmed one to the action. OnRunning is called before the action,
 * and an exception of the action is logged instead of reaching the console.
 */
using System.Globalization;
using Engine;
using Halden.App;
using Halden.Developer.Inputs;
using Quillfen.Stratum.Logging;

namespace Halden.Developer.Panel;

// The kinds of function that need nothing but the developer's answer.
public sealed partial class DebugView
{
    /// <summary>One function of the console: what the lists say of it, and how it gets its value.</summary>
    /// <param name="icon">The key of a picture.</param>
    public abstract class Widget(string group, string name, string desc, string? icon)
    {
        public string Group { get; } = group;
        public string Name { get; } = name;
        public string Description { get; } = desc;
        public string? Icon { get; } = icon;

        /// <summary>Is called before the action, so that what the action has to say comes last.</summary>
        public Action? OnRunning { get; set; }

        /// <summary>The template of the view that asks for the value; none when the function runs at once.</summary>
        public virtual string? GetBlueprintRef(GameSettings settings) => null;

        /// <summary>Ends when the function has run, or when the developer has cancelled it.</summary>
        public abstract Task ShowAndWait(SceneObject? view, CancellationToken token);

        /// <summary>An action that fails leaves the console usable.</summary>
        protected void Run(Action action)
        {
            // Stands outside the try: the catch below covers the action alone.
            OnRunning?.Invoke();
            try
            {
                action();
            }
            catch (Exception error)
            {
                EngineConsole.LogException(error);
            }
        }

        /// <summary>
        /// Shared by the kinds whose answer is used as text. A cancelled answer calls neither
        /// OnRunning nor the action, so the status line keeps what it said.
        /// </summary>
        protected async Task RunWithAnswer(DebugInputView view, Action<string> action, CancellationToken token)
        {
            var (text, isConfirmed) = await view.WaitResult(token);
            if (isConfirmed) Run(() => action(text));
        }
    }

    /// <summary>
    /// Runs without asking for a value. It keeps the base's null template and ignores the view, so
    /// null is a valid argument for it.
    /// </summary>
    public sealed class ButtonWidget : Widget
    {
        readonly Func<CancellationToken, Task> action;

        public ButtonWidget(string group, string name, string desc, string? icon, Func<CancellationToken, Task> asyncAction)
            : base(group, name, desc, icon) => action = asyncAction;

        /// <summary>
        /// Wraps a plain action as a finished task, so that ShowAndWait has one kind of delegate to
        /// await. If the action throws, it does so while the delegate is being called, which is
        /// still inside the try there.
        /// </summary>
        public ButtonWidget(string group, string name, string desc, string? icon, Action action)
            : base(group, name, desc, icon) => this.action = _ =>
            {
                action();
                return Task.CompletedTask;
            };

        public override async Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            // Repeats the steps of Run because Run takes a plain Action: an asynchronous one would
            // return at its first await and its later errors would miss the catch.
            OnRunning?.Invoke();
            try
            {
                // A cancellation passes the filter of the catch and goes on to the caller, so it
                // is not logged as an error; other exceptions end here.
                await action(token);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                EngineConsole.LogException(error);
            }
        }
    }

    public sealed class ButtonsWidget(string group, string name, string desc, string? icon, Action<string> action, params string[] keys)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugButtonsViewRef;

        public override Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            // The view is there because GetBlueprintRef gives a template here. The keys are set
            // before the wait begins, so the developer has something to press.
            var buttons = view!.Get<DebugButtonListView>()!;
            buttons.SetButtons(keys);
            return RunWithAnswer(buttons, action, token);
        }
    }

    /// <param name="failedAction">For a cancel, and for a text that is no number.</param>
    public sealed class IntegerWidget(
        string group, string name, string desc, string? icon, Action<int> action, Action? failedAction = null, int defaultValue = 0)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugInputFieldViewRef;

        public override async Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            var field = view!.Get<DebugInputFieldView>()!;
            // An empty text may be confirmed. It is no number, so it takes the path of
            // failedAction below.
            field.SetContentType(ContentType.Integer).SetText(defaultValue.ToString(CultureInfo.InvariantCulture)).AllowEmpty(true);
            var (text, isConfirmed) = await field.WaitResult(token);
            // Fails for a text that does not fit an int as well as for one that is no number: "12"
            // gives 12, while "" and "3000000000" go on to the error.
            if (isConfirmed && int.TryParse(text, CultureInfo.InvariantCulture, out int value))
            {
                Run(() => action(value));
                return;
            }
            // A cancel is silent; only a confirmed text that could not be read is logged.
            if (isConfirmed) EngineConsole.LogError($"Integer widget is failed: Invalid value '{text}'");
            // Reached by a cancel and by a bad text. It is called directly and not through Run, so
            // OnRunning is not called and an exception goes to the caller.
            failedAction?.Invoke();
        }
    }

    public sealed class FloatWidget(string group, string name, string desc, string? icon, Action<float> action, float defaultValue = 0)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugInputFieldViewRef;

        public override Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            var field = view!.Get<DebugInputFieldView>()!;
            // Written with the invariant culture because Parse reads it so: a default of 0.5 shows
            // as "0.5" on every system and can be confirmed unchanged.
            field.SetContentType(ContentType.Decimal).SetText(defaultValue.ToString(CultureInfo.InvariantCulture));
            return RunWithAnswer(field, Parse, token);
        }

        /// <summary>
        /// Is itself the action given to RunWithAnswer, so OnRunning has been called before the
        /// text is read, and the error about a bad text comes after it.
        /// </summary>
        void Parse(string text)
        {
            // NumberStyles.Float allows no group separators, so "1,5" is refused and not read as
            // 15.
            if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value)) action(value);
            else EngineConsole.LogError($"Float widget is failed: Invalid value '{text}'");
        }
    }

    public sealed class StringWidget(
        string group, string name, string desc, string? icon, Action<string> action, string? defaultValue = null, bool allowEmpty = false)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugInputFieldViewRef;

        public override Task ShowAndWait(SceneObject? view, CancellationToken token)
        {
            var field = view!.Get<DebugInputFieldView>()!;
            // allowEmpty decides whether the field accepts an empty text; by default it does not,
            // unlike the integer field.
            field.SetContentType(ContentType.Standard).SetText(defaultValue).AllowEmpty(allowEmpty);
            return RunWithAnswer(field, action, token);
        }
    }

    public sealed class DropdownListWidget(
        string group, string name, string desc, string? icon, Action<string> action, IEnumerable<string> values, int defaultValue = 0)
        : Widget(group, name, desc, icon)
    {
        public override string GetBlueprintRef(GameSettings settings) => settings.debugDropdownListViewRef;

        /// <summary>
        /// SetValues hands back the view, so the list is filled before the wait for its answer
        /// starts.
        /// </summary>
        public override Task ShowAndWait(SceneObject? view, CancellationToken token) =>
            RunWithAnswer(view!.Get<DebugDropdownListView>()!.SetValues(values, defaultValue), action, token);
    }
}
