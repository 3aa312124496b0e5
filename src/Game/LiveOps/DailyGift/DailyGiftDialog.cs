using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Base class of the dialogs that show a daily gift. The player has already received the gift when the dialog opens. The dialog closes by itself, or when
/// the player taps.
/// </summary>
public abstract class DailyGiftDialog : Dialog
{
    /// <summary>Durations and delays in seconds.</summary>
    private const float OpenDuration = 2, CoinFlightDelay = 0.45f;

    private const float IconSize = 168;

    private DailySignController? panel;
    private Action? closedCallback;
    private UserConfigDailyGiftItem gift = new();
    private string dayNumber = "";

    protected Row Gifts { get; } = new() { FitWidth = true, FitHeight = true, Spacing = 70 };

    /// <summary>The dialog that opens after this one. If the gift includes a spin of the lucky wheel, the wheel opens instead.</summary>
    protected virtual DialogType? FollowUpDialog => null;

    protected override Action? TapAction => Close;

    /// <summary>Opens the dialog for a gift that the player has already received.</summary>
    /// <param name="panel">The panel with the daily gifts, in front of which the dialog opens.</param>
    /// <param name="dayNumber">The day of the gift, which the title contains.</param>
    /// <param name="onClosed">Called when the dialog has closed.</param>
    public void ShowGift(DailySignController panel, UserConfigDailyGiftItem gift, string dayNumber, Action? onClosed)
    {
        this.panel = panel;
        this.gift = gift;
        this.dayNumber = dayNumber;
        closedCallback = onClosed;
        DialogController.Instance?.Open(this);
    }

    protected override Node CreateView()
    {
        foreach (var reward in DailySignChildGift.CreateAll(gift))
            Gifts.Add(reward.CreateColumn(IconSize, new Caption("", 64, Theme.Gold)));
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
                new Ribbon(string.Format(LanguageManager.Get("Day28_Show_Gift"), dayNumber), Theme.Gold) { Anchor = Top, Y = -20 },
                Gifts,
                new Particles("Sparks")
                {
                    Picture = "ui/spark", Size = (480, 260), Rate = 7, Lifetime = (0.5f, 1.1f), Speed = (10, 40), ParticleSize = (18, 46),
                    Spin = (-60, 60), ColorsOverLifetime = [Color.Clear, Color.White, Color.Clear],
                },
            ],
        };
    }

    protected override void OnStart()
    {
        var coins = Node.AddComponent(new CoinFlight(gift.Coins));
        After(CoinFlightDelay, () => coins.Fly(Gifts));
    }

    // Called when the dialog opens, and again when another dialog in front of it closes.
    protected override void OnShown() => After(OpenDuration, Close);

    protected override void OnClosed()
    {
        var nextDialog = LuckyWheel.PendingSpin is null ? FollowUpDialog : DialogType.DailyGiftWheel;
        if (nextDialog is not null) DialogController.Instance?.ShowDialog(nextDialog.Value);
        panel.OrNull()?.UpdateItemState();
        // Lets the map show its next popup.
        Data.sliderData.DailySignGiftClose();
        closedCallback?.Invoke();
    }
}
