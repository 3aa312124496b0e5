namespace Quillet.Game;

/// <summary>The player's coins on a dark plate. Coins fly to "CoinPos" on it.</summary>
public sealed class CoinBalance : Component
{
    private const float CountTime = 0.4f;

    /// <summary>Where it stands, off the upper right corner.</summary>
    public static readonly Vec2 CornerOffset = (-118, -66);

    private readonly Label number = new("Balance") { TextSize = 34, X = 18, Size = (88, 50), MinTextSize = 18 };
    private readonly Panel coin = new("CoinPos") { Picture = "ui/icon-coin", Size = (56, 56), Anchor = Anchor.Left, X = 32 };
    private int shown, aim;
    private Tween? counting;

    /// <summary>Without the coins that are still on their way here.</summary>
    private static int Arrived => Data.CurrencyData.CurrentBalance - CoinFlight.HiddenCoins;

    public static Node Create()
    {
        var balance = new CoinBalance();
        return new Panel("RubyBalance") { Picture = "ui/bar", Size = (188, 60), Children = [balance.number, balance.coin], Components = [balance] };
    }

    /// <summary>
    /// One over the scene, for what is bought or won there. In a wide window the purse of a level stands nearer to the middle than the
    /// corner: this one covers it, so that there is one purse.
    /// </summary>
    public static Node CreateOverlay()
    {
        var balance = Create();
        balance.Anchor = Anchor.TopRight;
        balance.AddComponent(new Cover());
        return balance;
    }

    /// <summary>One that opens the shop.</summary>
    /// <param name="tellsOfAds">Whether it may say that there is a way to play without ads.</param>
    public static Node CreateShopButton(bool tellsOfAds = false) => new Button
    {
        Name = "RubyBalance", Size = (188, 60),
        Children = [
            Create(),
            new Panel("Plus")
            {
                Picture = Theme.Green.Round, Size = (46, 46), Anchor = Anchor.Right, Position = (-6, -18),
                Children = [new Panel { Picture = "ui/plus", Size = (20, 20), Y = 2 }],
            },
        ],
        Components = [new ButtonOpenDialog { dialogType = DialogType.Shop }, new AdsOnSaleIconCtrl { CanShowIcon = tellsOfAds }],
    };

    protected override void OnEnable() => Show(aim = Arrived);

    protected override void OnUpdate()
    {
        if (aim != Arrived) CountTo(Arrived);
    }

    private void CountTo(int coins)
    {
        aim = coins;
        counting?.Kill();
        counting = this.TweenValue(shown, aim, CountTime, value => Show((int)MathF.Round(value)));
        coin.KillTweens();
        coin.Scale = Vec2.One;
        coin.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void Show(int coins)
    {
        shown = coins;
        number.SetNumber(coins, "N0");
    }

    private sealed class Cover : Component
    {
        private readonly Node? purse = Stage.World.FindDeep<CoinBalance>()?.Node;

        protected override void OnCreate() => Place();
        protected override void OnLateUpdate() => Place();

        private void Place()
        {
            Node.Position = CornerOffset;
            // That of the map is beyond the corner while a panel is open.
            if (purse is { ActiveInHierarchy: true } && purse.WorldPosition.X < Node.WorldPosition.X
                && Math.Abs(purse.WorldPosition.Y - Node.WorldPosition.Y) < 1)
            {
                Node.WorldPosition = purse.WorldPosition;
            }
        }
    }
}
