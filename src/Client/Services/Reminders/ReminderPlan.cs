/*
 * Makes the list of reminders for one leaving. Make combines each day with each delay, sorts the
 * wishes and passes them to Settle, which places at most one per round, keeps the spacing of the
 * settings and moves or drops those in the sleep hours. Describe turns the result into text for
 * the log.
 */
using System.Globalization;
using System.Text;
using Halden.App;
using static Halden.Services.Reminders.PushNotificationController;

namespace Halden.Services.Reminders;

/// <summary>Spaces reminders apart and keeps them out of the night. All times are the player's local ones.</summary>
/// <param name="delays">Hours, in place of those of the settings.</param>
public sealed class ReminderPlan(GameSettings settings, float[]? delays = null)
{
    /// <summary>
    /// Bounds the loop; what is still unplaced after that many rounds is left out.
    /// </summary>
    const int mostRounds = 100;

    public List<Notification> Make(DateTime now, string title, string message)
    {
        // With two days and delays of 4 and 30 hours this gives 4, 30, 28 and 54, hence the sort
        // below, on which Settle relies. Zero or fewer days give none.
        var wishes =
            from day in Enumerable.Range(0, Math.Max(0, settings.maxRepeatNotifications))
            from hours in delays ?? settings.backToGameNotifications
            select new Notification(title, message, PushNotificationChannels.backToGame, settings.backToGameRemoveInTheSleepTime)
            {
                DeliveryTime = now.AddDays(day).AddHours(hours),
                Weight = settings.backToGameWeight,
            };
        return Settle([.. wishes.OrderBy(wish => wish.DeliveryTime)]);
    }

    public string Describe(List<Notification> plan)
    {
        var text = new StringBuilder($"Notifications ({plan.Count}):\n");
        var culture = CultureInfo.InvariantCulture;
        foreach (var day in plan.GroupBy(notification => notification.DeliveryTime.Date))
        {
            var (start, end) = NightOf(day.Key);
            text.AppendLine(culture, $"{day.Key:yyyy/MM/dd} (sleep time {start:HH:mm:ss} - {end:HH:mm:ss}):");
            foreach (var notification in day) text.AppendLine(culture, $" - {notification.DeliveryTime:HH:mm:ss} {notification.Title}");
        }
        return text.ToString();
    }

    List<Notification> Settle(List<Notification> candidates)
    {
        var plan = new List<Notification>();
        var spacing = TimeSpan.FromHours(settings.delayBetweenNotifications);
        for (int round = 0; round < mostRounds && candidates.Count > 0; round++)
        {
            // With a spacing of 2 hours, 10:00 of weight 1 and 11:00 of weight 3 form a group.
            // 11:00 is placed first; 10:00 takes over weight 3 and moves to 13:00 in the next
            // round.
            var group = candidates.TakeWhile(candidate => candidate.DeliveryTime <= candidates[0].DeliveryTime + spacing).ToList();
            var chosen = group.MaxBy(candidate => candidate.Weight)!;
            group.ForEach(candidate => candidate.Weight = chosen.Weight);
            if (plan is [.., var last] && chosen.DeliveryTime < last.DeliveryTime + spacing) chosen.DeliveryTime = last.DeliveryTime + spacing;

            var (start, end) = NightOf(chosen.DeliveryTime);
            bool isAtNight = chosen.DeliveryTime >= start && chosen.DeliveryTime < end;
            if (!isAtNight) plan.Add(chosen);
            // Stays a candidate, so the next round checks its spacing again; the end itself no
            // longer counts as night.
            if (isAtNight && !chosen.RemoveInTheSleepTime) chosen.DeliveryTime = end;
            else candidates.Remove(chosen);
        }
        return plan;
    }

    (DateTime Start, DateTime End) NightOf(DateTime day) => (day.Date.AddHours(settings.sleepTimeMin), day.Date.AddHours(settings.sleepTimeMax));
}
