using System.Numerics;
using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.Chat;

/// <summary>The messages, the newest at the bottom. Near that end it follows what comes; further up it stands still.</summary>
public sealed class ChatList : Widget, ILateTickable
{
    const float nearEnd = 500, scrollTime = .1f;
    /// <summary>A little longer than a new message takes to grow.</summary>
    const float followTime = .45f;

    readonly Stack messagesRect = Column(14);
    readonly Text emptyLabel = Sentence("guild_chat_empty");
    readonly VerticalMainChildScrollRect scrollRect;
    readonly Dictionary<long, GuildsBaseChatMessageView> views = [];
    float followed = followTime, followedFrom;

    public ChatList() => scrollRect = new(messagesRect);

    public ScrollView Scroll => scrollRect;
    public SceneObject Messages => messagesRect.Object;

    float Hidden => Math.Max(0, messagesRect.Rect.Size.Y - scrollRect.Rect.Size.Y);
    float DistanceToEnd => Hidden * scrollRect.NormalizedPosition.Y;
    bool IsFollowing => followed < followTime;

    public GuildsBaseChatMessageView? Find(long messageId) => views.GetValueOrDefault(messageId);

    /// <param name="view">Stands at the end of <see cref="Messages"/> already.</param>
    /// <param name="isNew">It has just been written, and is not out of the history.</param>
    public void Add(long messageId, GuildsBaseChatMessageView view, bool isNew)
    {
        Find(messageId)?.Object.Destroy();
        views[messageId] = view;
        emptyLabel.Object.Active = false;
        // The content hangs from its top, so what is added at its end moves nothing that is read.
        if (!IsFollowing && DistanceToEnd >= nearEnd) return;
        if (isNew) view.DoShowAnimation();
        followedFrom = isNew ? DistanceToEnd : 0;
        followed = 0;
    }

    public void Remove(long messageId)
    {
        if (!views.Remove(messageId, out var view)) return;
        emptyLabel.Object.Active = views.Count == 0;
        bool isAboveSight = view.Rect.Corner(0).Y > scrollRect.Rect.Corner(1).Y;
        if (!isAboveSight)
        {
            view.DoShowDeleteAnimation().Then(view.Object.Destroy);
            return;
        }
        // The messages below the removed one move up, so the content comes down as far.
        messagesRect.Rect.AnchoredPosition -= new Vector2(0, view.Rect.Size.Y + messagesRect.Spacing);
        view.Object.Destroy();
    }

    public void Clear()
    {
        foreach (var message in Messages.Children.ToArray()) message.Destroy();
        views.Clear();
        emptyLabel.Object.Active = true;
        messagesRect.Rect.AnchoredPosition = Vector2.Zero;
        followedFrom = 0;
        followed = 0;
    }

    public void LateTick()
    {
        if (!IsFollowing) return;
        followed += Loop.Current.Clock.UnscaledDelta;
        Rect.LayoutNow();
        float distance = followedFrom * Math.Max(0, 1 - followed / scrollTime);
        if (Hidden > 0) scrollRect.NormalizedPosition = new(0, distance / Hidden);
    }

    protected override Component Build()
    {
        messagesRect.Pad(36, 18, 44, 18);
        var bar = Row(0, Space(), new ScrollBar(scrollRect)).Fill(new Edges(0, 20, 0, 20));
        return Layers(scrollRect.Fill(new Edges(0, 4, 0, 4)), bar, emptyLabel.Width(800).Pin(.5f, .5f)).On(Well(24, .45f));
    }
}
