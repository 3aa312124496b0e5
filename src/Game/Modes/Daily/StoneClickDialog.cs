/*
 * Contains two dialogs about stones: one presents a single stone, the other explains how stones
 * are earned. StoneClickDialog builds its parts once in CreateView, and RefreshData fills them
 * from the dialog's parameters, which callers set under StoneKey and NewKey. A newly unlocked
 * stone additionally gets rays, a caption, a sound and confetti. StonesHelpDialog has fixed
 * content and reads no parameters.
 */
namespace Quillet.Game;

/// <summary>Shows a stone that the player has unlocked, with its meaning and its advice.</summary>
public sealed class StoneClickDialog : Dialog
{
    /// <summary>The name of the dialog's parameter with the stone's number.</summary>
    public const string StoneKey = "stone";

    /// <summary>The name of the dialog's parameter that tells whether the player has just unlocked the stone.</summary>
    public const string NewKey = "new";

    /// <summary>
    /// The blank title is replaced by the stone's name in RefreshData.
    /// </summary>
    private readonly Card card = new(" ", Theme.Purple);
    private readonly Label newStoneLabel = new Caption("A new stone!", Theme.Heading, Theme.Gold);
    private readonly Panel rays = new("Rays") { Picture = "ui/rays", Size = (420, 420), Color = "#ffc94d70", Components = [new Rotate()] };
    private readonly Particles confetti = new("Confetti")
    {
        Picture = "ui/confetti", Size = (300, 40), Lifetime = (1.6f, 2.8f), Speed = (300, 800), Direction = (35, 145), Gravity = (0, -820),
        Drag = 0.9f, Spin = (-200, 200), Tumble = (0.5f, 2),
        Tints = [Theme.Coral, Theme.Gold, Theme.Blue, Theme.Green, Theme.Purple], IgnoresLayout = true,
    };
    private readonly Panel stonePicture = new("Stone") { Size = (260, 260) };
    private readonly Label meaningLabel = new("Theme") { TextSize = Theme.Heading, Color = Theme.Purple.Dark };
    private readonly Paragraph adviceText = new("");

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        // The stage is only as large as the picture (260), so the rays (420) reach beyond it. They
        // come first in order to lie behind the stone.
        var stage = new Node("Stage") { Size = stonePicture.Size, Children = [rays, stonePicture] };
        foreach (var part in (Node[])[newStoneLabel, stage, meaningLabel, adviceText, confetti]) card.Add(part);
        return card;
    }

    public override void RefreshData()
    {
        // The number is used as an index into Stone.All, so it must be from 0 to 29; others throw.
        // Without parameters the first stone, the deer, is shown.
        var stone = Stone.All[dialogParams?.getExtraInt(StoneKey, 0) ?? 0];
        var isNew = dialogParams?.getExtraBool(NewKey, false) == true;
        card.Title = stone.Name;
        stonePicture.Picture = stone.Picture;
        meaningLabel.Text = stone.Meaning.ToUpperInvariant();
        adviceText.Text = stone.Advice;
        // Set in both cases, so that a refresh for an older stone hides what a new one had shown.
        rays.Active = isNew;
        newStoneLabel.Active = isNew;
        if (!isNew) return;
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
        After(0.3f, () => confetti.Burst(80));
    }
}

/// <summary>Explains how the player unlocks stones with the stars from daily puzzles.</summary>
public sealed class StonesHelpDialog : Dialog
{
    protected override Node CreateView() => new Card("Stars and stones", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-star", Size = (120, 120) },
            new Paragraph("Each day's puzzle has up to three stars. Find words that run through the flower, and the stars light up."),
            new Panel { Picture = Stone.All[0].Picture, Size = (120, 120) },
            new Paragraph("Your stars unlock stones. Each one has an animal with a word of advice for you. Tap the stone beside the bar to see them all."),
        ],
    };
}
