using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows the code of a complete dialog. The game's own dialogs also have an entry in <see cref="DialogTemplates"/>.</summary>
internal sealed class DialogExample : Dialog
{
    private readonly RewardGrid rewards = new();

    public static Node Create() => OverlayExamples.CreateDialogPage(static () => new DialogExample(), new DialogData(25, null));

    protected override Node CreateView() => new Card("Excellent!")
    {
        Close = ClickClose,
        Children = [
            new Label { Text = "Level 7 complete", TextSize = 40, Color = Ink },
            new Meter
            {
                Size = (420, 34), Value = 7 / 12f,
                Children = [new Caption("7 / 12", Small, Green), new Panel { Picture = "ui/icon-gift", Size = (84, 84), Anchor = Anchor.Right, Y = 4 }],
            },
            rewards,
            new Button(Green, "Claim") { Click = Once(Claim) },
            // `IgnoresLayout` lets a child keep its own position, as these stars above the card do.
            CreateStar(120, (-130, 90), rotation: 10),
            CreateStar(160, (0, 120), rotation: 0),
            CreateStar(120, (130, 90), rotation: -10),
        ],
    };

    private static Panel CreateStar(float size, Vec2 position, float rotation) => new()
    {
        Picture = "ui/icon-star", Size = (size, size), Anchor = Anchor.Top, Position = position, Rotation = rotation, IgnoresLayout = true,
    };

    public override void RefreshData() =>
        rewards.Show([new("ui/icon-coin", $"+{dialogData.Coins}", Gold), new("ui/icon-glowing-star", "+12", Blue)]);

    private void Claim()
    {
        Toast.Instance?.ShowMessage($"{dialogData.Coins} coins are yours");
        Close();
    }
}
