namespace Quillet.Game.Blocks;

/// <summary>A lesson in which a piece is dragged. It goes on when the piece lies on the board.</summary>
public sealed class BlockGameGuide : UITileGameGuide
{
    private const float Way = 1.1f, Rest = 0.5f, FadeTime = 0.15f;

    private GuideHand? handAnim;

    /// <summary>Points at something above the board. A tap anywhere goes on.</summary>
    public void AddGuideTopStep(string message, Node target, Action? action = null) =>
        AddGuideStep(new(message) { Target = target, IsNeedBackgroundAction = true, OnClickMaskAction = action });

    public void AddDragGuideStep(string message, Action? action = null, float yOffset = 0) =>
        AddGuideStep(new(message) { IsDrag = true, WaitCallback = true, OnClickMaskAction = action, yOffset = yOffset });

    public void MoveToNext()
    {
        handAnim.OrNull()?.Destroy();
        StartGuideByStep(curStep + 1);
    }

    /// <summary>A hand that shows the way again and again, until the player has the piece in hand.</summary>
    /// <param name="place">Around the middle of the board.</param>
    public void ShowHand(Node piece, Node board, Vec2 place, Func<bool> isHeld)
    {
        handAnim = Add(new GuideHand());
        var share = 0f;
        handAnim.AddComponent(new LateUpdateCallback(() => handAnim.WorldPosition = Vec2.Lerp(piece.WorldPosition, board.ToWorld(place), share)));
        new Sequence(handAnim)
            .Insert(0, () => share = 0)
            .Insert(0, handAnim.FadeTo(1, 0.2f))
            .Insert(0.3f, handAnim.TweenValue(0, 1, Way, value => share = value).Ease(Ease.QuadInOut))
            .Insert(0.3f + Way, handAnim.FadeTo(0, Rest))
            .AppendInterval(0.2f).Loop();
        StartCoroutine(MakeWay(isHeld));
    }

    /// <summary>What is said lies where the piece goes along.</summary>
    private IEnumerator<Wait> MakeWay(Func<bool> isHeld)
    {
        while (handAnim.Exists())
        {
            Alpha = Math.Clamp(Alpha + (isHeld() ? -1 : 1) * Stage.Clock.Delta / FadeTime, 0, 1);
            yield return Wait.Frame;
        }
        Alpha = 1;
    }
}
