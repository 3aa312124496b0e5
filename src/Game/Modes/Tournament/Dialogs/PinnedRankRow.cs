using Quillet.Service;

namespace Quillet.Game;

/// <summary>A larger copy of the player's row, below the list of the ranking. It is shown while the row in the list isn't completely visible.</summary>
public sealed class PinnedRankRow() : Node("Floor")
{
    /// <summary>The distance from the middle of the row to the free space at the bottom of the page.</summary>
    public const float MiddleY = 62;

    /// <summary>The scale of the row, compared with the rows in the list.</summary>
    private const float RowScale = 1.14f;

    /// <summary>The copy of the player's row; null if the player isn't in the ranking.</summary>
    public WeekRankItem? Row { get; private set; }

    public void SetPlayer(RankPlayer player) => Row = Add(new WeekRankItem(player, RowScale));

    public void Clear()
    {
        DestroyChildrenNow();
        Row = null;
    }

    /// <summary>Shows or hides the row.</summary>
    /// <param name="fadeDuration">0 to show or hide it at once.</param>
    public void SetShown(bool shouldShow, float fadeDuration)
    {
        if (Row is null || (shouldShow == Row.Interactable && fadeDuration > 0)) return;
        Row.Touchable = shouldShow;
        Row.Interactable = shouldShow;
        Row.KillTweens();
        var alpha = shouldShow ? 1 : 0;
        if (fadeDuration > 0) Row.FadeTo(alpha, fadeDuration);
        else Row.Alpha = alpha;
    }
}
