namespace Quillet.Game;

// Other animations for bonus words and their points.
public sealed partial class ExtraWordComponent
{
    /// <summary>Shows a word whose letters merge into a light, which then flies to the counter of bonus words.</summary>
    public void ShowWordFlight(string word, Action? onCompleted)
    {
        if (word == "") return;
        var text = FlyText.Create();
        flyMidTrans.Add(text.Node);
        text.Node.WorldPosition = TextPreviewScript.Node.WorldPosition;
        text.Node.Scale = (0.75f, 0.75f);
        text.SetWord(word, TextPreviewScript.ImageBG.Width);
        text.Node.ScaleTo(1.5f, 0.4f);
        text.DoGoCenter(text.ShowEffects, () =>
        {
            text.EffectDoRotate();
            text.After(0.5f, () => FlyToCounter(text, onCompleted));
        });
    }

    private void FlyToCounter(FlyText text, Action? onCompleted)
    {
        var start = text.Node.WorldPosition;
        var end = extraWordCanvasObj.WorldPosition;
        var middle = CUtils.GetMiddlePoint(start, end, -0.4f);
        text.Node.FollowPathInWorld([middle, end], 0.6f).Ease(Ease.QuadIn).Then(() =>
        {
            text.EffectDoScaleZero();
            onCompleted?.Invoke();
            Sound.Instance?.Play(Sound.Others.ExtraCollect, 1);
        });
    }

    /// <summary>Lets the points for a word fly from the counter to the score, where they are added.</summary>
    public void ShowPointsFlight(string word) => After(0.2f, () =>
    {
        var flight = AddScoreSprite.Create();
        extraWordCanvasObj.Add(flight.Node);
        MidItemJudgment.Instance?.activeAddScoreSprite.Add(flight);
        flight.After(0.8f, () =>
        {
            if (LevelMaster.Instance.gamePtr is not { scorePack: { } pack } game) return;
            game.scoreComp?.CallScoreCompInstant();
            var points = Math.Max(word.Length - 2, 1);
            flight.ExtraWordAddScoreFlyAnimation(points, pack.Node, pack);
        });
    });
}
