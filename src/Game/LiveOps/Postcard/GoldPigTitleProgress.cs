using static Quillet.Engine.Anchor;

namespace Quillet.Game.Postcards;

/// <summary>How many pigs are caught, and how many bring the next gift.</summary>
public sealed class GoldPigTitleProgress : Panel
{
    private const float Wide = 330, FillTime = 0.2f;

    private readonly Meter progressImage = new() { Picture = "ui/track-dark", Bar = "ui/fill-gold", Size = (Wide - 112, 34), X = 2 };
    private readonly Label progressText = new("Text_Progress_Num") { TextSize = Theme.Small, OutlineWidth = 3, Outline = "#16304c" };
    private readonly Panel gift = new("Gift") { Picture = "ui/icon-gift", Size = (46, 46), Anchor = Right, X = -30 };

    public GoldPigTitleProgress()
    {
        (Name, Picture, Color, Size) = (nameof(GoldPigTitleProgress), "ui/pill", "#1d4a70", (Wide, 60));
        Add(progressImage);
        progressImage.Add(progressText);
        Add(gift);
        Pig = Add(new Panel("Pig")
        {
            Picture = "ui/node-ring", Size = (78, 78), Anchor = Left, X = 18, Children = [new Panel { Picture = "ui/icon-pig", Size = (52, 52), Y = 4 }],
        });
        Show(Data.GoldpigData.CurCount, Data.GoldpigData.TargetCount);
    }

    /// <summary>Caught pigs fly there.</summary>
    public Panel Pig { get; }

    /// <summary>As it is now.</summary>
    public void UpdateProgress()
    {
        var (count, full) = (Data.GoldpigData.CurCount, Data.GoldpigData.TargetCount);
        progressText.Text = $"{count}/{full}";
        FillTo(count / (float)full);
    }

    /// <summary>Full for a moment: the gift is being shown.</summary>
    public void ShowFull()
    {
        progressText.Text = "Full!";
        FillTo(1);
        gift.PunchScale((0.5f, 0.5f), 0.6f, 3);
    }

    /// <summary>A pig has landed.</summary>
    public void CatchPigAni()
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Catch, 1);
        Pig.KillTweens();
        Pig.Scale = Vec2.One;
        Pig.PunchScale((0.3f, 0.3f), 0.45f, 3);
    }

    private void Show(int count, int full) => (progressText.Text, progressImage.Value) = ($"{count}/{full}", count / (float)full);
    private void FillTo(float share) => progressImage.TweenValue(progressImage.Value, share, FillTime, value => progressImage.Value = value);
}
