namespace Quillet.Game.Blocks;

/// <summary>The tutorial of the block puzzle. The player learns to drag a piece to the board.</summary>
public sealed class BlockGameGuide : UITileGameGuide
{
    private const float MoveDuration = 1.1f, HandFadeDuration = 0.5f, TextFadeDuration = 0.15f;

    private GuideHand? hand;

    /// <summary>Adds a message that points at something above the board. The player clicks anywhere to continue.</summary>
    public void AddGuideTopStep(string message, Node target, Action? action = null) =>
        AddGuideStep(new(message) { Target = target, IsNeedBackgroundAction = true, OnClickMaskAction = action });

    /// <summary>Adds a message that asks the player to drag a piece. The tutorial continues when <see cref="MoveToNext"/> is called.</summary>
    public void AddDragGuideStep(string message, Action? action = null, float yOffset = 0) =>
        AddGuideStep(new(message) { IsDrag = true, WaitCallback = true, OnClickMaskAction = action, yOffset = yOffset });

    public void MoveToNext()
    {
        hand.OrNull()?.Destroy();
        StartGuideByStep(curStep + 1);
    }

    /// <summary>Shows an animated hand that repeatedly moves from the piece to the board.</summary>
    /// <param name="target">Where the hand moves to, relative to the centre of the board.</param>
    /// <param name="isDragging">Returns whether the player is dragging the piece. The tutorial is hidden during that time.</param>
    public void ShowDraggingHand(Node piece, Node board, Vec2 target, Func<bool> isDragging)
    {
        hand = Add(new GuideHand());
        var progress = 0f;
        hand.AddComponent(new LateUpdateCallback(() => hand.WorldPosition = Vec2.Lerp(piece.WorldPosition, board.ToWorld(target), progress)));
        new Sequence(hand)
            .Insert(0, () => progress = 0)
            .Insert(0, hand.FadeTo(1, 0.2f))
            .Insert(0.3f, hand.TweenValue(0, 1, MoveDuration, value => progress = value).Ease(Ease.QuadInOut))
            .Insert(0.3f + MoveDuration, hand.FadeTo(0, HandFadeDuration))
            .AppendInterval(0.2f).Loop();
        StartCoroutine(HideWhileDragging(isDragging));
    }

    /// <summary>Hides the tutorial while the player drags the piece. Otherwise its text could cover the piece.</summary>
    private IEnumerator<Wait> HideWhileDragging(Func<bool> isDragging)
    {
        while (hand.Exists())
        {
            Alpha = Math.Clamp(Alpha + (isDragging() ? -1 : 1) * Stage.Clock.Delta / TextFadeDuration, 0, 1);
            yield return Wait.Frame;
        }
        Alpha = 1;
    }
}
