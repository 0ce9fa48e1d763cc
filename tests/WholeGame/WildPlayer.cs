/*
 * Drives the game with weighted random deeds: Play draws one, lets a few frames pass, and records
 * which windows are open, until the given game time is over. The deeds are built from a few small
 * moves (Press, MoveTo, Release, Click), which act on the one mouse pointer and write to the
 * diary. Deeds may call each other, and LoseConnection even calls Play again. When a run fails,
 * the seed and the diary tell what led to it.
 */
using System.Numerics;
using Engine;
using Gallery.Scenarios;
using Halden.Ui;
using Pointer = Engine.Pointer;

namespace Tests;

/// <summary>Does at random all that mouse, keys and window allow, and understands none of it. A seed gives the same deeds again.</summary>
sealed class WildPlayer
{
    /// <summary>
    /// Counts lines, not deeds: one drag alone writes a press, a drag and a release.
    /// </summary>
    const int remembered = 40;
    static readonly (int Width, int Height)[] sizes = [(540, 960), (1080, 1920), (1920, 1080), (360, 900), (800, 600), (2560, 400), (90, 160)];
    static readonly string[] texts =
    [
        "a", "Dawn", "Dawn Watch", "7", "-1", "99999999999", " ", "Часовщик", "😀", "<b>x</color>", "{0}{", "tab_home", "'\";--\\",
        "two\nlines", new('W', 300),
    ];
    static readonly string[] outageErrors =
    [
        "Nobody is there", "NetworkError", "Http Error", "[ConnectionController]", "isn't ready to send", "auth code from Google is empty",
    ];

    readonly HeadlessGame game;
    /// <summary>
    /// The one source of chance for all deeds. An added, dropped or reordered draw changes
    /// everything that follows it for a given seed.
    /// </summary>
    readonly Random random;
    /// <summary>
    /// The weights are relative and add up to 192, so ClickSomething comes up in nearly half of the
    /// draws and LoseConnection in about one of 640.
    /// </summary>
    readonly (double Weight, Action Do)[] deeds;
    readonly Dictionary<string, int> clicks = [];
    readonly Queue<string> diary = [];

    public WildPlayer(HeadlessGame game, int seed)
    {
        this.game = game;
        random = new(seed);
        game.App.System.Opener = _ => { };
        deeds =
        [
            (90, ClickSomething), (10, ClickTwice), (16, ClickAnywhere), (24, DragSomething), (6, HoldAndMeddle), (8, TurnWheel),
            (10, PressKey), (6, Type), (2, Resize), (1, ChangeFocus), (10, Obey), (4, Linger), (1, game.Look),
            (3, EndMatch), (.3, LoseConnection), (.7, LetHoursPass),
        ];
    }

    /// <summary>The windows that have been open after one of his deeds.</summary>
    public HashSet<Type> Seen { get; } = [];

    /// <summary>His last deeds, a line for each.</summary>
    public string Diary => string.Join('\n', diary);

    Pointers Pointers => game.App.Pointers;
    /// <summary>
    /// Draws a new point at each reading, so two readings in one deed give two different points.
    /// </summary>
    Vector2 Anywhere => game.App.Screen.Pixels * new Vector2(random.NextSingle(), random.NextSingle());

    public void Play(TimeSpan time)
    {
        // The time is checked only between deeds, so a long last deed overruns it.
        for (long start = game.GetTimestamp(); game.GetElapsedTime(start) < time;)
        {
            Choose(deeds, deed => deed.Weight).Do();
            // No frame at all is no whim: on a slow machine several events come between two frames.
            RunFrames(Any([0, 1, 2, 5, 10, 20]));
            Seen.UnionWith(game.OpenWindows());
        }
    }

    /// <summary>Prefers what he has seldom clicked, and so gets into the far windows.</summary>
    void ClickSomething()
    {
        var targets = game.WithinReach<IClickable>();
        if (targets.Length == 0) return;
        // The weight falls with the square of the clicks: a kind never clicked weighs 1, one
        // clicked once 1/4, one clicked three times 1/16. Grouping comes first, so that a list of
        // fifty rows weighs no more than a single button.
        var kind = Choose([.. targets.GroupBy(Kind)], group => 1 / Math.Pow(1 + clicks.GetValueOrDefault(group.Key), 2));
        clicks[kind.Key] = clicks.GetValueOrDefault(kind.Key) + 1;
        Click(game.MiddleOf(Any([.. kind])));
        if (game.App.Keyboard.Focus != null) Type();
    }

    void ClickTwice()
    {
        ClickSomething();
        RunFrames(random.Next(4));
        // Aims at the place and not at the object, so the second click meets whatever the first
        // has brought under the mouse.
        Click(Pointers[Pointer.Mouse].Position);
    }

    void ClickAnywhere() => Click(Anywhere);

    void DragSomething()
    {
        var targets = game.WithinReach<IDraggable>();
        Press(targets.Length > 0 && random.Next(5) > 0 ? game.MiddleOf(Any(targets)) : Anywhere);
        // One drag in ten may leave the screen: at a width of 1080 the end lies between -1080 and
        // 2160.
        MoveTo(random.Next(10) > 0 ? Anywhere : Anywhere * 3 - game.App.Screen.Pixels);
        Release();
    }

    /// <summary>Whatever he holds may be gone when he lets go.</summary>
    void HoldAndMeddle()
    {
        SceneObject[] targets = [.. game.WithinReach<IDraggable>(), .. game.WithinReach<IPressable>()];
        Press(targets.Length > 0 ? game.MiddleOf(Any(targets)) : Anywhere);
        if (random.Next(2) == 0) MoveTo(Anywhere);
        Any<Action>([PressKey, PressKey, Resize, ChangeFocus, Linger, TurnWheel])();
        RunFrames(random.Next(20));
        Release();
    }

    void TurnWheel()
    {
        int steps = random.Next(-12, 13);
        Pointers.Move(Pointer.Mouse, Anywhere);
        Note($"wheel {steps} over {Pointers[Pointer.Mouse].Hit}");
        Pointers.Wheel(Pointer.Mouse, steps);
    }

    void PressKey()
    {
        // The inner draw is made first and fills one of three places, so Escape and Enter each
        // have at least one chance in three.
        var key = Any([EditCommand.Escape, EditCommand.Enter, Any(Enum.GetValues<EditCommand>())]);
        Note($"key {key}");
        game.App.Keyboard.Edit(key, extend: random.Next(4) == 0);
    }

    void Type()
    {
        string text = Any(texts);
        Note($"type \"{text[..Math.Min(text.Length, 20)]}\"");
        game.App.Keyboard.Type(text);
        if (random.Next(2) == 0) PressKey();
    }

    void Resize()
    {
        var (width, height) = Any(sizes);
        Note($"resize to {width}x{height}");
        game.App.Screen.Resize(width, height);
    }

    void ChangeFocus()
    {
        // Focus stays as it is left here until this deed is drawn again.
        game.App.System.HasFocus = !game.App.System.HasFocus;
        Note($"focus {game.App.System.HasFocus}");
    }

    /// <summary>By chance alone he would never get through a lesson.</summary>
    void Obey()
    {
        Note("obey");
        new SamplePupil(game.App).Obey();
    }

    /// <summary>The end of a match comes at any moment, too.</summary>
    void EndMatch()
    {
        if (game.Match() == null) return;
        Note("a nexus falls");
        WaysOut.FellNexus(game, random.Next());
    }

    void LoseConnection()
    {
        // The expectations must stand before the line goes down, since errors can come as soon as
        // it does. They outlast the outage, as late failures may follow it.
        game.ExpectErrors(outageErrors);
        game.ExpectBrokenStart();
        Note("offline");
        game.IsOffline = true;
        // Wild play goes on without a connection for 0 to 11 seconds. At 0 the loop does not run,
        // and the line is back without a deed in between.
        Play(TimeSpan.FromSeconds(random.Next(12)));
        Note("online");
        game.IsOffline = false;
    }

    /// <summary>Offers, shops and seasons change under the open windows.</summary>
    void LetHoursPass()
    {
        if (game.Match() != null) return;
        int hours = random.Next(1, 100);
        game.ExpectErrors(outageErrors); // The network's waits go by the date, so they end as in an outage.
        Note($"{hours} hours pass");
        game.MoveCalendar(TimeSpan.FromHours(hours));
    }

    void Linger() => game.Run(random.Next(1, 6));

    void Click(Vector2 pixel)
    {
        Press(pixel);
        RunFrames(random.Next(3));
        Pointers.Up(Pointer.Mouse, pixel);
    }

    void Press(Vector2 pixel)
    {
        // Noted before the button goes down, because the press itself may change what lies under
        // the pixel.
        Note($"press {game.App.Screen.Hit(pixel)?.Object.ToString() ?? $"{pixel}"}");
        Pointers.Down(Pointer.Mouse, pixel);
    }

    void MoveTo(Vector2 end)
    {
        var start = Pointers[Pointer.Mouse].Position;
        int steps = random.Next(1, 8);
        Note($"drag from {start} to {end}");
        for (int step = 1; step <= steps; step++)
        {
            // The last step has the fraction 1 and so lands on the end itself; four steps go to
            // 1/4, 1/2, 3/4 and 1. Each gets a frame of its own, so that the game sees the path
            // and not just a jump.
            Pointers.Move(Pointer.Mouse, Vector2.Lerp(start, end, (float)step / steps));
            game.Run();
        }
    }

    void Release()
    {
        Note("release");
        Pointers.Up(Pointer.Mouse, Pointers[Pointer.Mouse].Position);
    }

    /// <summary>
    /// Thirty frames make a second. The divisor is a double because whole-number division would
    /// turn every count below 30 into 0.
    /// </summary>
    void RunFrames(int count) => game.Run(count / 30d);

    void Note(string deed)
    {
        diary.Enqueue($"{game.GetElapsedTime(0).TotalSeconds,8:0.00} {deed}");
        if (diary.Count > remembered) diary.Dequeue();
    }

    T Any<T>(T[] items) => items[random.Next(items.Length)];

    /// <summary>
    /// Lays the weights end to end and finds the item under a random point. With weights 1 and 0.25
    /// and a draw of 0.88, left starts at 1.1, falls to 0.1 after the first item and below zero at
    /// the second, which is chosen. The items must not be empty.
    /// </summary>
    T Choose<T>(T[] items, Func<T, double> weigh)
    {
        double[] weights = [.. items.Select(weigh)];
        double left = random.NextDouble() * weights.Sum();
        foreach (var (item, weight) in items.Zip(weights))
        {
            left -= weight;
            if (left < 0) return item;
        }
        // Reached only when rounding leaves a tiny rest after the last subtraction.
        return items[^1];
    }

    /// <summary>The rows of a list are of one kind, whatever their numbers.</summary>
    static string Kind(SceneObject item) =>
        $"{item.GetAbove<BaseView>()?.GetType().Name}/{string.Concat(item.Name.TakeWhile(letter => letter != '_' && !char.IsDigit(letter)))}";
}
