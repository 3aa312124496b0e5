using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>How a hint was paid for.</summary>
public enum HintPayType { COSTCOINS, SALE, FREE }

/// <summary>
/// A hint's button, with how many the player has for free or else the price. A use first finds what it would show, then takes
/// the payment, and only then shows anything.
/// </summary>
public abstract class HintBase : SkillBase
{
    private const string FreePlayers = "user_free";

    private readonly PropType kind;

    protected HintBase(PropType kind, Tone tone, Picture icon)
    {
        this.kind = kind;
        hintButton = new()
        {
            Name = "Button", Picture = tone.Round, Icon = icon, IconSize = 76, Size = (116, 116), ClickCooldown = DoubleClickGuard.Duration, Click = Press,
            Children = [_coinsObject = CreatePricePlate(Theme.Ink, out var price), _skillCountObject = new Badge { Name = "Count" }],
        };
        _hint_Cost = price;
        _hintHalfComp = new(this);
        hintButton.Add(_hintHalfComp.hintHalfObject);
        _ = new Node(GetType().Name) { Size = hintButton.Size, Children = [hintButton], Components = [this, _hintHalfComp] };
    }

    public Button hintButton { get; }
    /// <summary>How many are free. It hides when none is.</summary>
    public Badge _skillCountObject { get; }
    public Node _coinsObject { get; }
    public Label _hint_Cost { get; }
    public HintHalfComp _hintHalfComp { get; }

    /// <summary>The board that it helps on.</summary>
    protected BaseGame? _baseGame { get; private set; }

    public HintStock Stock => Data.SkillData[kind];

    protected static int WrongTimes => Data.PlayerData.WordWrongTimes;

    /// <summary>The hint's number in reports, from 1 on.</summary>
    private int Number => (int)kind + 1;

    /// <summary>Whether the player may use it at all.</summary>
    protected virtual bool IsUnlocked => true;
    /// <summary>After the last word there is nothing to help with.</summary>
    protected bool CanHelp => _baseGame.Exists() && !_baseGame.IsGameFinish();

    protected abstract void Use();

    private void Press()
    {
        if (!CanHelp || _baseGame!.CanUseHints()) Use();
    }

    /// <summary>At each level's start.</summary>
    public virtual void InitStatus(BaseGame baseGame)
    {
        _baseGame = baseGame;
        CheckRemainCount();
    }

    /// <summary>Shows what the player has, or what the next one costs.</summary>
    public void CheckRemainCount()
    {
        _skillCountObject.Text = IsUnlocked && Stock.Count > 0 ? $"{Stock.Count:N0}" : "";
        CheckHintHalfStatus();
    }

    /// <summary>Only who has no free one sees a price. While a sale runs, that is the lowered one.</summary>
    public void CheckHintHalfStatus()
    {
        var costs = IsUnlocked && Stock.Count < 1;
        _hint_Cost.SetNumber(Stock.Price, "N0");
        _hintHalfComp.Enabled = costs && Stock.IsOnSale;
        _coinsObject.Active = costs && !_hintHalfComp.Enabled;
    }

    /// <summary>How long a sale still runs.</summary>
    public TimeSpan CheckHintHalf() => Stock.SaleTimeLeft;

    protected bool CanPay => Stock.Count > 0 || Data.CurrencyData.CurrentBalance >= Stock.Price;

    /// <summary>Takes a free hint, or else the price. Answers false when the player has neither; then nothing has happened.</summary>
    protected bool Pay(out HintPayType payType, out int coins)
    {
        var (stock, price) = (Stock, Stock.Price);
        var free = stock.Count > 0;
        payType = free ? HintPayType.FREE : stock.IsOnSale ? HintPayType.SALE : HintPayType.COSTCOINS;
        coins = free ? 0 : price;
        if (free) TakeFreeHint();
        else if (!Data.CurrencyData.DebitBalance(price)) return false;

        ReportDataManager.UseHint(Number);
        AppFacade.Instance.GetEventQuestManager.OrNull()?.AddItemNum(Const.EventQuestType.USE_HINT1 + (int)kind, 1);
        Data.PropStatisticsData.AddConsume((PropStatisticsData.ConsumeLocation)kind, Of(PropType.normalHint), Of(PropType.specificHint), Of(PropType.multiHint),
            coins, isInGame: 1, Data.LevelData.CurrentAbsLevel);
        if (free) ReportUse($"hint1{Number}", stock.FreeUseValue, 100);
        else
        {
            PlayMode.Current.OnCoinsSpent(price);
            ReportUse($"hint{Number}", price, stock.ListPrice == 0 ? 0 : price * 100 / stock.ListPrice);
            ReportDataManager.BuyHint(Number);
        }
        CheckRemainCount();
        return true;
    }

    protected virtual void TakeFreeHint() => Stock.Count--;

    protected void ReportUse(string type, int worth, int percent) =>
        BQAnalyReport.HintConsumeNew(_baseGame!.GetCheckoutSchedule(), worth, type, _baseGame.GetButterflySchedule(), percent);

    /// <summary>There are too few coins, so the shop opens, or an offer for those who never paid.</summary>
    protected void ShowNotEnoughCoins()
    {
        CPlayerPrefs.SetBool("shop_open_hint", true);
        Sound.instance?.PlayButton(Sound.Button.Default);
        ReportDataManager.FirstNoCoin();
        var dialogs = DialogController.instance;
        if (Data.BusinessData.PlayerTag == FreePlayers) CommandBinder.DispatchBinding(GameEvent.SalePopup);
        if (dialogs is { current: not OfferDialog }) StoreDialog.Open(StoreDialog.OpenSource.NormalHint + (int)kind);
        Toast.instance?.ShowMessage("Not enough coins", positionEnum: ToastPositionEnum.top, fontSize: 26);
    }

    /// <summary>A dark plate below the button, with a coin and a number.</summary>
    internal static Node CreatePricePlate(Color color, out Label price) => new Panel("Price")
    {
        Picture = "ui/box-20", Color = color.Fade(0.92f), Size = (98, 40), Anchor = Bottom, Y = 8,
        Children = [
            new Panel { Picture = "ui/icon-coin", Size = (32, 32), Anchor = Left, X = 22 },
            price = new Label { TextSize = 27, X = 15, Size = (58, 34), MinTextSize = 16 },
        ],
    };

    private int Of(PropType one) => one == kind ? 1 : 0;
}
