using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>How the player has paid for a hint.</summary>
public enum HintPayType { COSTCOINS, SALE, FREE }

/// <summary>
/// The button of a hint, with the number of hints that the player has, or the price. Derived classes first choose the letters, then call
/// <see cref="Pay"/>, and reveal the letters only if the payment succeeds.
/// </summary>
public abstract class HintBase : SkillBase
{
    /// <summary>The <see cref="BusinessData.PlayerTag"/> of players who have never bought anything.</summary>
    private const string FreePlayerTag = "user_free";

    private readonly PropType kind;

    protected HintBase(PropType kind, Tone tone, Picture icon)
    {
        this.kind = kind;
        PricePlate = CreatePricePlate(Theme.Ink, out var price);
        PriceLabel = price;
        CountBadge = new Badge { Name = "Count" };
        hintButton = new()
        {
            Name = "Button", Picture = tone.Round, Icon = icon, IconSize = 76, Size = (116, 116), ClickCooldown = DoubleClickGuard.Duration, Click = OnClick,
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

    /// <summary>The hint's number in reports, counted from 1.</summary>
    private int Number => (int)kind + 1;

    /// <summary>Whether the player has unlocked this hint.</summary>
    protected virtual bool IsUnlocked => true;

    /// <summary>Whether a level is open and has words that aren't found yet.</summary>
    protected bool CanHelp => _baseGame.Exists() && !Board.IsGameFinish();

    protected bool CanPay => Stock.Count > 0 || Data.CurrencyData.CurrentBalance >= Stock.Price;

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

    /// <summary>Returns the remaining time of this hint's sale.</summary>
    public TimeSpan CheckHintHalf() => Stock.SaleTimeLeft;

    /// <summary>
    /// Pays with one of the player's hints, or with coins if there is none. Returns false and changes nothing if the player has too few coins.
    /// </summary>
    /// <param name="coins">The price in coins; 0 if one of the player's hints was used.</param>
    protected bool Pay(out HintPayType payType, out int coins)
    {
        payType = GetPayType();
        var isFree = payType == HintPayType.FREE;
        coins = isFree ? 0 : Stock.Price;
        if (isFree) TakeFreeHint();
        else if (!Data.CurrencyData.DebitBalance(coins)) return false;

        CountUse(coins);
        if (isFree) ReportUse($"hint1{Number}", Stock.FreeUseValue, percent: 100);
        else OnBought(coins);
        CheckRemainCount();
        return true;
    }

    /// <summary>Takes one of the hints that the player owns.</summary>
    protected virtual void TakeFreeHint() => Stock.Count--;

    /// <summary>Reports that the hint was used, together with the progress of the level.</summary>
    /// <param name="type">The name in reports for the kind of hint and the way of payment.</param>
    /// <param name="value">The value of the hint, in coins.</param>
    /// <param name="percent">The price that was paid, as a share of the list price.</param>
    protected void ReportUse(string type, int value, int percent) =>
        BQAnalyReport.HintConsumeNew(Board.GetCheckoutSchedule(), value, type, Board.GetButterflySchedule(), percent);

    /// <summary>Opens the shop because the player has too few coins. Players who have never bought anything may see a special offer instead.</summary>
    protected void ShowNotEnoughCoins()
    {
        CPlayerPrefs.SetBool("shop_open_hint", true);
        Sound.Instance?.PlayButton(Sound.Button.Default);
        ReportDataManager.FirstNoCoin();
        var dialogs = DialogController.Instance;
        if (Data.BusinessData.PlayerTag == FreePlayerTag) CommandBinder.DispatchBinding(GameEvent.SalePopup);
        if (dialogs is { Current: not OfferDialog }) StoreDialog.Open(StoreDialog.OpenSource.NormalHint + (int)kind);
        Toast.Instance?.ShowMessage("Not enough coins", position: ToastPositionEnum.Top, fontSize: 26);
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

    private HintPayType GetPayType()
    {
        if (Stock.Count > 0) return HintPayType.FREE;
        return Stock.IsOnSale ? HintPayType.SALE : HintPayType.COSTCOINS;
    }

    /// <summary>Counts the use of this hint for reports, quests and the player's statistics.</summary>
    private void CountUse(int coins)
    {
        ReportDataManager.UseHint(Number);
        AppFacade.Instance.GetEventQuestManager.OrNull()?.AddItemNum(Const.EventQuestType.USE_HINT1 + (int)kind, 1);
        Data.PropStatisticsData.AddConsume((PropStatisticsData.ConsumeLocation)kind,
            CountOf(PropType.normalHint), CountOf(PropType.specificHint), CountOf(PropType.multiHint), coins, isInGame: 1, Data.LevelData.CurrentAbsLevel);

        int CountOf(PropType type) => type == kind ? 1 : 0;
    }

    private void OnBought(int price)
    {
        PlayMode.Current.OnCoinsSpent(price);
        var listPrice = Stock.ListPrice;
        ReportUse($"hint{Number}", price, percent: listPrice == 0 ? 0 : price * 100 / listPrice);
        ReportDataManager.BuyHint(Number);
    }
}
