namespace Quillet.Game;

// The flight of the letter from a found word or a hint to the cell.
public sealed partial class GuideCell
{
    /// <summary>How much the flight path is curved.</summary>
    private const float PathCurvature = -0.3f;

    /// <summary>Starts the flight from a found word.</summary>
    /// <param name="count">The number of letters before this one, which start earlier.</param>
    public void AnswerAnimate(int count)
    {
        ShowColor();
        After(count * 0.1f, Animate);
    }

    public void Animate()
    {
        var from = TextPreviewTrans.WorldPosition;
        StartFlight(from, TextPreviewTrans.Scale);
        letterText.ScaleTo(originLetterScale, 0.2f);
        var middle = CUtils.GetMiddlePoint(from, Node.WorldPosition, PathCurvature);
        letterText.FollowPathInWorld([middle, Node.WorldPosition + LetterOffset], 0.2f).Then(OnMoveToComplete);
    }

    public void ShowHint(Node _trans) => ShowHint(_trans, HintType.NormalHint);

    public void ShowHint(Node _trans, HintType type)
    {
        _hintType = type;
        isShown = true;
        StartCoroutine(HintAnimate(_trans, type));
    }

    private IEnumerator<Wait> HintAnimate(Node _trans, HintType type)
    {
        yield return Wait.Seconds(0.2f);
        originLetterScale = letterText.Scale;
        originLetterRotation = letterText.Rotation;
        var (middle, end) = (CUtils.GetMiddlePoint(_trans.WorldPosition, Node.WorldPosition, PathCurvature), Node.WorldPosition + LetterOffset);
        StartFlight(middle, originLetterScale * 2);
        letterText.Rotation = -180;
        var trail = flyMidTrans.Add(type == HintType.NormalHint ? CellEffects.CreateTrail() : CellEffects.CreateSparklingTrail());
        trail.WorldPosition = middle;
        trail.MoveInWorldTo(end, 0.3f);
        letterText.MoveInWorldTo(end, 0.3f).Then(OnMoveToComplete);
        letterText.ScaleTo(originLetterScale * 1.2f, 0.3f);
        letterTweener = letterText.RotateTo(0, 0.3f);
        yield return Wait.Seconds(0.8f);
        trail.Destroy();
    }

    private void StartFlight(Vec2 from, Vec2 scale)
    {
        letterText.KillTweens();
        ShowText();
        letterText.Color = Color.White;
        letterText.SetParent(flyMidTrans, keepWorldPosition: false);
        letterText.WorldPosition = from;
        letterText.Scale = scale;
    }

    private void OnMoveToComplete()
    {
        letterTweener?.Kill();
        letterText.SetParent(Node, keepWorldPosition: false);
        letterText.Position = Vec2.Zero;
        letterText.RotateTo(originLetterRotation, 0.1f);
        letterText.ScaleTo(originLetterScale * 1.5f, 0.2f).Then(OnScaleUpComplete);
        After(0.1f, ShowColor);
    }

    private void OnScaleUpComplete()
    {
        letterText.ScaleTo(originLetterScale, 0.2f);
        if (_hintType != HintType.NormalHint) return;
        var puff = Node.Add(CellEffects.CreatePuff());
        After(0.5f, puff.Destroy);
    }
}
