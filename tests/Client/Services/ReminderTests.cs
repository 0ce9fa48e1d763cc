/*
 * Checks when reminders to come back are planned, stored, shown and withdrawn. ReminderPlan is
 * tested alone with fixed hours; the other tests mostly play through the settings window, where
 * Answer replies to the permission question and StayAway takes the focus from the game and moves
 * the calendar. Losing the focus or quitting schedules reminders, and returning removes them. What
 * was shown is collected in a list, and what is still stored is read through a second
 * DesktopNotifications.
 */
using Halden.App;
using Halden.Services.Reminders;
using static Tests.PracticePlayers;

namespace Tests;

public sealed class ReminderTests : IDisposable
{
    readonly PracticePlayers players = new();
    readonly List<DateTimeOffset> shown = [];

    public void Dispose() => players.Dispose();

    /// <summary>
    /// Wishes are hours from now, and the whole list is repeated twice. 20 + 4 is midnight, which
    /// moves to 8 in the morning or is dropped. From 12, the wishes 1, 1.5 and 2 would be 13, 13.5
    /// and 14, but two hours must lie between them, so they become 13, 15 and 17.
    /// </summary>
    [Theory]
    [InlineData(20, new[] { 4f }, false, "8 8")]
    [InlineData(20, new[] { 4f }, true, "")]
    [InlineData(12, new[] { 1f, 2 }, false, "13 15 13 15")]
    [InlineData(12, new[] { 1, 1.5f, 2 }, false, "13 15 17 13 15 17")]
    public void Reminders_keep_their_distance_and_out_of_the_night(int hour, float[] wishes, bool dropsAtNight, string planned)
    {
        var settings = new GameSettings { maxRepeatNotifications = 2, backToGameNotifications = wishes, backToGameRemoveInTheSleepTime = dropsAtNight };
        var plan = new ReminderPlan(settings).Make(new(2026, 1, 1, hour, 0, 0), "title", "message");
        Assert.Equal(planned, string.Join(' ', plan.Select(reminder => reminder.DeliveryTime.TimeOfDay.TotalHours)));
    }

    [Fact]
    public void Only_a_player_who_has_allowed_it_and_stays_away_is_reminded()
    {
        using var game = Enter();
        StayAway(game, hours: 80);
        Assert.Empty(shown);

        Answer(game, "neutralButton");
        game.App.System.HasFocus = false;
        // Coming straight back takes away what losing the focus had just scheduled.
        game.App.System.HasFocus = true;
        Assert.Empty(Service(game).Scheduled);
        StayAway(game, hours: 80);
        Assert.Equal(3, shown.Count);

        Answer(game, "negativeButton");
        StayAway(game, hours: 80);
        // The count is a running total, so an unchanged 3 means that nothing came after the
        // permission was withdrawn.
        Assert.Equal(3, shown.Count);
    }

    [Fact]
    public void Quitting_at_night_leaves_reminders_for_three_mornings_which_the_next_start_takes_back()
    {
        using (var game = Enter())
        {
            game.Zone = TimeZoneInfo.CreateCustomTimeZone("east", TimeSpan.FromHours(3), null, null);
            Answer(game, "neutralButton");
            game.App.System.Quit();
            var times = Service(game).Scheduled.Select(reminder => $"{reminder.DeliveryTime!.Value.UtcDateTime:dd HH:mm}");
            // 05:00 in UTC is 08:00 in the zone three hours ahead, the same morning hour that the
            // plan uses.
            Assert.Equal(["02 05:00", "03 05:00", "04 05:00"], times.Order());
        }
        using var again = players.Start("one");
        Assert.Empty(Service(again).Scheduled);
    }

    [Fact]
    public void A_reminder_that_the_disk_refuses_is_shown_once_and_the_next_one_later()
    {
        var place = Directory.CreateTempSubdirectory("reminders");
        place.CreateSubdirectory("reminders.json"); // A folder stands in the way of the file.
        var titles = new List<string>();
        var notifications = new DesktopNotifications(new(place.FullName), (title, _) => titles.Add(title));
        var now = DateTimeOffset.UnixEpoch;
        notifications.ScheduleNotification(new GameNotification { Id = 1, Title = "today", DeliveryTime = now });
        notifications.ScheduleNotification(new GameNotification { Id = 2, Title = "tomorrow", DeliveryTime = now.AddDays(1) });
        // At hours 0 and 24 a reminder is due. At 1 and 25 it is still due by its time, and as
        // nothing could be saved, just the memory of the running object keeps it from being shown
        // again.
        foreach (int hour in (int[])[0, 1, 24, 25]) notifications.Deliver(now.AddHours(hour));
        Assert.Equal(["today", "tomorrow"], titles);
        place.Delete(recursive: true);
    }

    [Fact]
    public void A_developer_can_have_his_reminder_sooner()
    {
        using var game = Enter();
        game.Develop();
        // Twelve hours ahead turns the clock's midnight into noon, so the night rule doesn't push
        // the reminder to the morning.
        game.Zone = TimeZoneInfo.CreateCustomTimeZone("noon", TimeSpan.FromHours(12), null, null);
        Answer(game, "neutralButton");
        // The text is read as a number with an exponent: .5 hours, the 30 minutes expected below.
        game.Use("Often Notifs", "5e-1");

        game.App.System.HasFocus = false;
        Assert.Equal(game.GetUtcNow().AddMinutes(30), Service(game).Scheduled.Min(reminder => reminder.DeliveryTime));
    }

    [Fact]
    public void The_question_can_be_left_without_an_answer()
    {
        using var game = Enter();
        var windows = TheGame.GetClass<Halden.Ui.PlatformWindows>();
        game.Click("notificationToggle");
        Assert.NotNull(windows.Top);
        game.PressEscape();
        Assert.Null(windows.Top);

        game.Click("notificationToggle");
        // A press outside the window closes it just as Escape does, and neither counts as
        // permission.
        game.App.Pointers.Down(Engine.Pointer.Mouse, new(20, 20));
        game.App.Pointers.Up(Engine.Pointer.Mouse, new(20, 20));
        game.Run();
        Assert.Null(windows.Top);
        Assert.False(TheGame.GetClass<PushNotificationController>().EnableNotification);
    }

    HeadlessGame Enter()
    {
        // The notifier is replaced before the game goes on, and it records the game's time at
        // every reminder shown.
        var game = players.Start("one", game => game.App.System.Notifier = (_, _) => shown.Add(game.GetUtcNow()));
        Choose(game, "guestLogin");
        OpenSettings(game);
        return game;
    }

    /// <summary>
    /// Works on the same player folder as the game and so sees what has been stored there; without
    /// a notifier it has nothing to show reminders with.
    /// </summary>
    static DesktopNotifications Service(HeadlessGame game) => new(game.App.Scope.Get<Engine.PlayerFolder>(), notifier: null);

    static void Answer(HeadlessGame game, string button)
    {
        game.Click("notificationToggle");
        game.Run(.5);
        game.Click(button);
        Assert.Equal(button == "neutralButton", game.See("notificationToggle").Get<Halden.Ui.Kit.Toggle>()!.IsOn);
    }

    static void StayAway(HeadlessGame game, int hours)
    {
        game.App.System.HasFocus = false;
        // Goes in steps of 20 hours, so 80 hours take four steps, and a number between two steps
        // is rounded up.
        for (int passed = 0; passed < hours; passed += 20) game.MoveCalendar(TimeSpan.FromHours(20));
        game.App.System.HasFocus = true;
    }
}
