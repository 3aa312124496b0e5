using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The tournament's ranking: a podium for the first three players, and a list of the others. If the player's own row isn't visible in the list, a larger copy
/// of it is shown below. Used for the running tournament and for its result.
/// </summary>
public sealed class WeekRankListView : Node, IWheelTarget
{
    private const int PodiumSize = 3;

    /// <summary>From this index on, rows appear without an animation.</summary>
    private const int FirstStaticRow = 11;

    private const float CardBorder = 20;

    private readonly Node podium = new("Podium") { Anchor = Fill };
    private readonly Column rows = new() { Width = 592, FitHeight = true, Spacing = 10, Padding = (0, 14) };
    private readonly Scroller scroller;
    private readonly PinnedRankRow pinnedRow;

    // The player's row in the list, or place on the podium.
    private WeekRankItem? ownRow;
    private PodiumPlace? ownPlace;

    /// <param name="bottomMargin">The height of the free space below the ranking.</param>
    public WeekRankListView(float bottomMargin)
    {
        Name = "Table";
        Anchor = Fill;
        scroller = new() { Anchor = Fill, Size = (-2 * CardBorder, -2 * CardBorder - 4), Content = rows };
        pinnedRow = new() { Anchor = Bottom, Y = bottomMargin + PinnedRankRow.MiddleY };
        var card = CreateCard(bottomMargin);
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankChangeName, UpdateName);
        AddComponent(new LateUpdateCallback(() => UpdatePinnedRow(fadeDuration: 0.12f)));
        Add(podium);
        Add(card);
        Add(pinnedRow);
    }

    /// <summary>Returns the player's row that is visible now: the one in the list, or the copy below the list.</summary>
    public WeekRankItem? GetCurPlayer() => pinnedRow.Row is { Alpha: > 0 } row ? row : ownRow ?? pinnedRow.Row;

    /// <param name="isAnimated">Whether the rows and the podium appear with an animation.</param>
    public void SetRankList(IReadOnlyList<RankPlayer> rankList, bool isAnimated)
    {
        Clear();
        CreatePodium(rankList, isAnimated);
        CreateRows(rankList, isAnimated);
        // If the player is on the podium, the copy of the player's row always stays below the list. It must not cover the list's last row.
        var isAlwaysPinned = ownRow is null && pinnedRow.Row is not null;
        rows.Padding = (0, 14, 0, isAlwaysPinned ? 74 : 14);
        rows.Arrange();
        UpdatePinnedRow(fadeDuration: 0);
    }

    /// <summary>Creates the card with the list. It covers the lower part of the podium, and ends above the copy of the player's row.</summary>
    private Panel CreateCard(float bottomMargin)
    {
        // The distances between the edges of the card and those of the whole view.
        var top = PodiumPlace.ListTop - CardBorder;
        var bottom = bottomMargin + PinnedRankRow.MiddleY - CardBorder;
        return new("Card")
        {
            Picture = "ui/card-plain", Anchor = new((0.5f, 0), (0.5f, 1)), Touchable = true,
            Size = (640 + 2 * CardBorder, -top - bottom), Y = (bottom - top) / 2, Children = [scroller],
        };
    }

    private void CreatePodium(IReadOnlyList<RankPlayer> rankList, bool isAnimated)
    {
        // The first place is added last, so that it is drawn in front of the others.
        for (var i = Math.Min(rankList.Count, PodiumSize) - 1; i >= 0; i--)
        {
            var place = podium.Add(new PodiumPlace(rankList[i], i));
            if (rankList[i].DeviceID == WeekendRankManager.DeviceId) ownPlace = place;
            if (isAnimated) AnimateRise(place, 0.12f * (2 - i));
        }
    }

    private void CreateRows(IReadOnlyList<RankPlayer> rankList, bool isAnimated)
    {
        for (var i = 0; i < rankList.Count; i++)
        {
            var player = rankList[i];
            var isOwnRow = player.DeviceID == WeekendRankManager.DeviceId;
            if (isOwnRow) pinnedRow.SetPlayer(player);
            if (i < PodiumSize) continue;
            var row = rows.Add(new WeekRankItem(player));
            if (isOwnRow) ownRow = row;
            if (isAnimated && i < FirstStaticRow) FadeIn(row, 0.04f * i);
        }
    }

    private void Clear()
    {
        podium.DestroyChildrenNow();
        rows.DestroyChildrenNow();
        pinnedRow.Clear();
        ownRow = null;
        ownPlace = null;
    }

    private void UpdateName()
    {
        var name = Data.WeekendRankData.UserName.Value;
        ownRow?.ShowName(name);
        pinnedRow.Row?.ShowName(name);
        ownPlace?.ShowName(name);
    }

    /// <summary>Shows the copy of the player's row while the row in the list isn't completely visible.</summary>
    /// <param name="fadeDuration">0 to show or hide the copy at once.</param>
    private void UpdatePinnedRow(float fadeDuration) => pinnedRow.SetShown(ownRow is null || !IsVisible(ownRow), fadeDuration);

    /// <summary>Scrolls the list even if the pointer is over the copy of the player's row, which isn't part of the list.</summary>
    bool IWheelTarget.OnWheel(Vec2 steps) => ((IWheelTarget)scroller).OnWheel(steps);

    private bool IsVisible(WeekRankItem row)
    {
        var view = scroller.Rect;
        var y = scroller.ToLocal(row.WorldPosition).Y;
        return y - WeekRankItem.RowHeight / 2 >= view.Y && y + WeekRankItem.RowHeight / 2 <= view.Max.Y;
    }

    private static void AnimateRise(Node place, float delay)
    {
        place.Y = -300;
        place.MoveYTo(0, 0.5f).Ease(Ease.BackOut).Delay(delay);
    }

    private static void FadeIn(Node row, float delay)
    {
        row.Alpha = 0;
        row.FadeTo(1, 0.2f).Delay(delay);
    }
}
