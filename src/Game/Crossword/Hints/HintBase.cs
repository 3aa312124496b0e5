using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>How the player has paid for a hint.</summary>
public enum HintPayType { COSTCOINS, SALE, FREE }

/// <summary>
/// The button of a hint, with the number of hints that the player has, or the price. Derived classes first choose the letters, then call
/// <see cref="Pay"/>, and reveal the letters only if the payment succeeds.
/// </summary>
public abstract partial class HintBase : SkillBase
{
    private readonly PropType kind;

    protected HintBase(PropType kind, Tone tone, Picture icon)
    {
        this.kind = kind;
        PricePlate = CreatePricePlate(Theme.Ink, out var price);
        PriceLabel = price;
        CountBadge = new Badge { Name = "Count" };
        hintButton = new()
        {
            Name = "Button", Picture = tone.Round, Icon = icon, IconSize = 76, Size = (116, 116),
            ClickCooldown = DoubleClickGuard.Duration, Click = OnClick,
            Children = [PricePlate, CountBadge],
        };
        SaleDisplay = new(this);
        hintButton.Add(SaleDisplay.hintHalfObject);
        _ = new Node(GetType().Name)
        {
            Size = hintButton.Size, Children = [hintButton], Components = [this, SaleDisplay],
        };
    }

    public Button hintButton { get; }

    /// <summary>Shows how many hints of this kind the player has. Invisible if the text is empty.</summary>
    public Badge CountBadge { get; }

    /// <summary>Shows the price at the bottom of the button.</summary>
    public Node PricePlate { get; }

    public Label PriceLabel { get; }

    /// <summary>Shows the reduced price during a sale.</summary>
    public HintHalfComp SaleDisplay { get; }

    /// <summary>The board of the current level; null before the first one.</summary>
    protected BaseGame? _baseGame { get; private set; }

    /// <summary>The board of the current level. Only used while a level is open.</summary>
    protected BaseGame Board => _baseGame!;

    public HintStock Stock => Data.SkillData[kind];

    protected static int WrongWordCount => Data.PlayerData.WordWrongTimes;

    /// <summary>Whether the player has unlocked this hint.</summary>
    protected virtual bool IsUnlocked => true;

    /// <summary>Whether a level is open and has words that aren't found yet.</summary>
    protected bool CanHelp => _baseGame.Exists() && !Board.IsGameFinish();

    /// <summary>Called when the player clicks the button, unless hints can't help at the moment.</summary>
    protected abstract void Use();

    /// <summary>Called at the start of each level.</summary>
    public virtual void InitStatus(BaseGame baseGame)
    {
        _baseGame = baseGame;
        CheckRemainCount();
    }

    /// <summary>Updates the number of hints and the price on the button.</summary>
    public void CheckRemainCount()
    {
        CountBadge.Text = IsUnlocked && Stock.Count > 0 ? $"{Stock.Count:N0}" : "";
        CheckHintHalfStatus();
    }

    /// <summary>
    /// Shows the price if the player has no hint of this kind. During a sale, <see cref="HintHalfComp"/> shows the reduced price instead.
    /// </summary>
    public void CheckHintHalfStatus()
    {
        var showsPrice = IsUnlocked && Stock.Count < 1;
        PriceLabel.SetNumber(Stock.Price, "N0");
        SaleDisplay.Enabled = showsPrice && Stock.IsOnSale;
        PricePlate.Active = showsPrice && !SaleDisplay.Enabled;
    }

    /// <summary>Creates the panel at the bottom of the button, with a coin and the price.</summary>
    internal static Node CreatePricePlate(Color color, out Label price)
    {
        price = new() { TextSize = 27, X = 15, Size = (58, 34), MinTextSize = 16 };
        return new Panel("Price")
        {
            Picture = "ui/box-20", Color = color.Fade(0.92f), Size = (98, 40), Anchor = Bottom, Y = 8,
            Children = [new Panel { Picture = "ui/icon-coin", Size = (32, 32), Anchor = Left, X = 22 }, price],
        };
    }

    private void OnClick()
    {
        if (!CanHelp || Board.CanUseHints()) Use();
    }
}
