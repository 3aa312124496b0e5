namespace Quillet.Game;

/// <summary>Other ways for a word, and for what it earns, to reach their place.</summary>
public sealed partial class ExtraWordComponent
{
    /// <summary>The letters run together into a light, which flies to the counter.</summary>
    public void TextFly(string word, Action? compelte)
    {
        if (word == "") return;
        var text = FlyText.Make();
        flyMidTrans.Add(text.Node);
        (text.Node.WorldPosition, text.Node.Scale) = (TextPreviewScript.Node.WorldPosition, (0.75f, 0.75f));
        text.SetWord(word, TextPreviewScript.ImageBG.Width);
        text.Node.ScaleTo(1.5f, 0.4f);
        text.DoGoCenter(text.ShowEffects, () =>
        {
            text.EffectDoRotate();
            text.After(0.5f, Leave);
        });

        void Leave()
        {
            var (from, to) = (text.Node.WorldPosition, extraWordCanvasObj.WorldPosition);
            text.Node.FollowPathInWorld([CUtils.GetMiddlePoint(from, to, -0.4f), to], 0.6f).Ease(Ease.QuadIn).Then(() =>
            {
                text.EffectDoScaleZero();
                compelte?.Invoke();
                Sound.instance?.Play(Sound.Others.ExtraCollect, 1);
            });
        }
    }

    /// <summary>Points rise from the counter and fly to the score, where they are added.</summary>
    public void ShowComboNum(string word) => After(0.2f, () =>
    {
        var flight = AddScoreSprite.Create();
        extraWordCanvasObj.Add(flight.Node);
        MidItemJudgment.instance?.activeAddScoreSprite.Add(flight);
        flight.After(0.8f, () =>
        {
            if (LevelMaster.instance.gamePtr is not { scorePack: { } pack } game) return;
            game.scoreComp?.CallScoreCompInstant();
            flight.ExtraWordAddScoreFlyAnimation(Math.Max(word.Length - 2, 1), pack.Node, pack);
        });
    });
}
