using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Shows what a day has brought, and closes by itself or by a tap. It is the player's already; a turn of the wheel comes next if the day has one.
/// </summary>
public abstract class DailyGiftDialog : Dialog
{
    private const float Open = 2, FlightAt = 0.45f, Size = 168;

    private DailySignController? ui_controller;
    private Action? closeAction;
    private UserConfigDailyGiftItem gift = new();
    private string dayindex = "";

    protected Row Gifts { get; } = new() { FitWidth = true, FitHeight = true, Spacing = 70 };

    /// <summary>What the player learns after it, unless the wheel comes.</summary>
    protected virtual DialogType? FollowUpDialog => null;

    /// <param name="closeAction">Called once, as soon as this closes.</param>
    public void ShowGift(DailySignController controller, UserConfigDailyGiftItem configItem, string dayindex, Action? closeAction)
    {
        (ui_controller, gift, this.dayindex, this.closeAction) = (controller, configItem, dayindex, closeAction);
        DialogController.instance?.Open(this);
    }

    protected override Action? TapAction => Close;

    protected override Node CreateView()
    {
        foreach (var one in DailySignChildGift.CreateAll(gift))
            Gifts.Add(one.CreateColumn(Size, new Caption("", 64, Theme.Gold)));
        return new Node("Gift")
        {
            Size = (720, 620),
            Children = [
                new Panel("Light") { Picture = "ui/glow", Color = "#ffd27a", Size = (760, 760), Alpha = 0.75f },
                new Panel("Rays")
                {
                    Picture = "ui/rays", Color = "#fff0c0", Size = (1000, 1000), Alpha = 0.4f,
                    Components = [new Rotate { degreesPerSecond = 9 }],
                },
                new Ribbon(string.Format(LanguageManager.Get("Day28_Show_Gift"), dayindex), Theme.Gold) { Anchor = Top, Y = -20 },
                Gifts,
                new Particles("Sparks")
                {
                    Picture = "ui/spark", Size = (480, 260), Rate = 7, Lifetime = (0.5f, 1.1f), Speed = (10, 40), PieceSize = (18, 46),
                    Spin = (-60, 60), ColorsOverLifetime = [Color.Clear, Color.White, Color.Clear],
                },
            ],
        };
    }

    protected override void OnStart()
    {
        var coins = Node.AddComponent(new CoinFlight(gift.Coins));
        After(FlightAt, () => coins.Fly(Gifts));
    }

    // Also when it comes back from below another one.
    protected override void ReActive() => After(Open, Close);

    protected override void OnClosed()
    {
        var next = LuckyWheel.PendingSpin is not null ? DialogType.DailyGiftWheel : FollowUpDialog;
        if (next is { } type) DialogController.instance?.ShowDialog(type);
        ui_controller.OrNull()?.UpdateItemState();
        // The map goes on as soon as nothing is open any more.
        Data.sliderData.DailySignGiftClose();
        closeAction?.Invoke();
    }
}
