using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The tournament's table: the first three on their blocks, the others in a list. While the player's row isn't seen there, it is
/// pinned below, in gold and wider than the card.
/// </summary>
public sealed class WeekRankListView : Node, IWheelTarget
{
    private const float Pinned = 1.14f, CardEdge = 20, Under = 62;

    private readonly Node podium = new("Podium") { Anchor = Fill };
    private readonly Column rows = new() { Width = 592, FitHeight = true, Spacing = 10, Padding = (0, 14) };
    private readonly Scroller scrollRect;
    private readonly Node floor;

    /// <summary>The player's row in the list, and the one that is pinned below.</summary>
    private WeekRankItem? curPlayerItem, floatPlayerItem;
    private PodiumPlace? ownPlace;

    /// <param name="below">The room that is left below it.</param>
    public WeekRankListView(float below)
    {
        (Name, Anchor) = ("Table", Fill);
        scrollRect = new() { Anchor = Fill, Size = (-2 * CardEdge, -2 * CardEdge - 4), Content = rows };
        floor = new("Floor") { Anchor = Bottom, Y = below + Under };
        var card = new Panel("Card") { Picture = "ui/card-plain", Anchor = new((0.5f, 0), (0.5f, 1)), Touchable = true, Children = [scrollRect] };
        var (top, bottom) = (PodiumPlace.ListTop - CardEdge, below + Under - CardEdge);
        (card.Size, card.Y) = ((640 + 2 * CardEdge, -top - bottom), (bottom - top) / 2);
        AddComponent(new Follower(this));
        foreach (var part in (Node[])[podium, card, floor]) Add(part);
    }

    /// <summary>The player's row where it is seen now.</summary>
    public WeekRankItem? GetCurPlayer() => floatPlayerItem is { Alpha: > 0 } ? floatPlayerItem : curPlayerItem ?? floatPlayerItem;

    /// <param name="enters">Whether it is seen to come.</param>
    public void SetRankList(IReadOnlyList<RankPlayer> rankList, bool enters)
    {
        resetData();
        for (var i = Math.Min(rankList.Count, 3) - 1; i >= 0; i--)
        {
            var place = podium.Add(new PodiumPlace(rankList[i], i));
            if (rankList[i].DeviceID == WeekendRankManager.DeviceId) ownPlace = place;
            if (enters) Rise(place, 0.12f * (2 - i));
        }
        for (var i = 0; i < rankList.Count; i++)
        {
            var player = rankList[i];
            var own = player.DeviceID == WeekendRankManager.DeviceId;
            if (own) floatPlayerItem = floor.Add(new WeekRankItem(player, Pinned));
            if (i < 3) continue;
            var row = rows.Add(new WeekRankItem(player));
            if (own) curPlayerItem = row;
            if (enters && i < 11) Appear(row, 0.04f * i);
        }
        // What stays pinned leaves room for the last row.
        rows.Padding = (0, 14, 0, curPlayerItem is null && floatPlayerItem is not null ? 74 : 14);
        rows.Arrange();
        Pin(0);
    }

    public void resetData()
    {
        podium.DestroyChildrenNow();
        rows.DestroyChildrenNow();
        floor.DestroyChildrenNow();
        (curPlayerItem, floatPlayerItem, ownPlace) = (null, null, null);
    }

    private void ShowName()
    {
        var name = Data.WeekendRankData.UserName.Value;
        curPlayerItem?.ShowName(name);
        floatPlayerItem?.ShowName(name);
        ownPlace?.ShowName(name);
    }

    private void Pin(float seconds)
    {
        if (floatPlayerItem is not { } pinned) return;
        var wanted = curPlayerItem is { } row && IsSeen(row) ? 0 : 1;
        if (pinned.Interactable == (wanted == 1) && seconds > 0) return;
        pinned.Interactable = pinned.Touchable = wanted == 1;
        pinned.KillTweens();
        if (seconds > 0) pinned.FadeTo(wanted, seconds);
        else pinned.Alpha = wanted;
    }

    /// <summary>The pointer may be over the row that is pinned.</summary>
    bool IWheelTarget.OnWheel(Vec2 steps) => ((IWheelTarget)scrollRect).OnWheel(steps);

    private bool IsSeen(WeekRankItem row)
    {
        var (window, at) = (scrollRect.Rect, scrollRect.ToLocal(row.WorldPosition).Y);
        return at - WeekRankItem.RowHeight / 2 >= window.Y && at + WeekRankItem.RowHeight / 2 <= window.Max.Y;
    }

    private static void Rise(Node place, float delay)
    {
        place.Y = -300;
        place.MoveYTo(0, 0.5f).Ease(Ease.BackOut).Delay(delay);
    }

    private static void Appear(Node row, float delay)
    {
        row.Alpha = 0;
        row.FadeTo(1, 0.2f).Delay(delay);
    }

    private sealed class Follower(WeekRankListView table) : Component
    {
        protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.WeekendRankChangeName, table.ShowName);
        protected override void OnLateUpdate() => table.Pin(0.12f);
    }
}
