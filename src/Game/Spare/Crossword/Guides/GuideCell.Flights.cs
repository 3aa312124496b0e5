namespace Quillet.Game;

// The flight of the letter from a found word or a hint to the cell. The other part contains the letter's label and the layer for flying letters.
public sealed partial class GuideCell
{
    /// <summary>How much the flight path is curved.</summary>
    private const float PathCurvature = -0.3f;

    /// <summary>How much later each letter of a found word starts than the one before, in seconds.</summary>
    private const float LetterInterval = 0.1f;

    private const float HintDelay = 0.2f, HintFlightDuration = 0.3f, TrailDuration = 0.8f, PuffDuration = 0.5f;

    /// <summary>The offset of a letter from the cell at the end of its flight, in world units.</summary>
    private static readonly Vec2 LetterOffset = (0, -1 / 128f);

    private Tween? letterRotationTween;
    private Vec2 originalLetterScale = Vec2.One;
    private float originalLetterRotation;

    /// <summary>Starts the flight from a found word.</summary>
    /// <param name="count">The number of letters before this one, which start earlier.</param>
    public void AnswerAnimate(int count)
    {
        ShowColor();
        After(count * LetterInterval, FlyFromWord);
    }

    private void FlyFromWord()
    {
        var start = TextPreviewTrans.WorldPosition;
        StartFlight(start, TextPreviewTrans.Scale);
        letterText.ScaleTo(originalLetterScale, 0.2f);
        var middle = CUtils.GetMiddlePoint(start, Node.WorldPosition, PathCurvature);
        letterText.FollowPathInWorld([middle, Node.WorldPosition + LetterOffset], 0.2f).Then(OnLanded);
    }

    public void ShowHint(Node source) => ShowHint(source, HintType.NormalHint);

    /// <summary>Reveals the letter, which flies from the button of the hint to the cell.</summary>
    public void ShowHint(Node source, HintType type)
    {
        _hintType = type;
        isShown = true;
        StartCoroutine(FlyFromHint(source, type));
    }

    private IEnumerator<Wait> FlyFromHint(Node source, HintType type)
    {
        yield return Wait.Seconds(HintDelay);
        originalLetterScale = letterText.Scale;
        originalLetterRotation = letterText.Rotation;
        var start = CUtils.GetMiddlePoint(source.WorldPosition, Node.WorldPosition, PathCurvature);
        var end = Node.WorldPosition + LetterOffset;
        StartFlight(start, originalLetterScale * 2);
        letterText.Rotation = -180;
        var trail = flyMidTrans.Add(type == HintType.NormalHint ? CellEffects.CreateTrail() : CellEffects.CreateSparklingTrail());
        trail.WorldPosition = start;
        trail.MoveInWorldTo(end, HintFlightDuration);
        letterText.MoveInWorldTo(end, HintFlightDuration).Then(OnLanded);
        letterText.ScaleTo(originalLetterScale * 1.2f, HintFlightDuration);
        letterRotationTween = letterText.RotateTo(0, HintFlightDuration);
        yield return Wait.Seconds(TrailDuration);
        trail.Destroy();
    }

    /// <summary>Moves the letter from the cell to the layer for flying letters.</summary>
    private void StartFlight(Vec2 worldPosition, Vec2 scale)
    {
        letterText.KillTweens();
        ShowText();
        letterText.Color = Color.White;
        letterText.SetParent(flyMidTrans, keepWorldPosition: false);
        letterText.WorldPosition = worldPosition;
        letterText.Scale = scale;
    }

    /// <summary>Returns the letter to the cell.</summary>
    private void OnLanded()
    {
        letterRotationTween?.Kill();
        letterText.SetParent(Node, keepWorldPosition: false);
        letterText.Position = Vec2.Zero;
        letterText.RotateTo(originalLetterRotation, 0.1f);
        letterText.ScaleTo(originalLetterScale * 1.5f, 0.2f).Then(OnScaledUp);
        After(0.1f, ShowColor);
    }

    private void OnScaledUp()
    {
        letterText.ScaleTo(originalLetterScale, 0.2f);
        if (_hintType != HintType.NormalHint) return;
        var puff = Node.Add(CellEffects.CreatePuff());
        After(PuffDuration, puff.Destroy);
    }
}
