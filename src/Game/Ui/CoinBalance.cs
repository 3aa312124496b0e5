namespace Quillet.Game;

/// <summary>Shows how many coins the player has.</summary>
public sealed class CoinBalance : Component
{
    /// <summary>The name of the node with the coin icon. Coins that the player wins fly there.</summary>
    public const string CoinName = "CoinPos";

    private const float CountDuration = 0.4f;

    /// <summary>The usual position of the coin balance, relative to the upper right corner of the screen.</summary>
    public static readonly Vec2 CornerOffset = (-118, -66);

    private readonly Label number = new("Balance") { TextSize = 34, X = 18, Size = (88, 50), MinTextSize = 18 };
    private readonly Panel coin = new(CoinName)
    {
        Picture = "ui/icon-coin", Size = (56, 56), Anchor = Anchor.Left, X = 32,
    };

    /// <summary>The number that is shown at the moment. It counts up or down to <see cref="targetCoins"/>.</summary>
    private int shownCoins;

    private int targetCoins;
    private Tween? countTween;

    /// <summary>The player's coins, without those that are still flying to this display.</summary>
    private static int ArrivedCoins => Data.CurrencyData.CurrentBalance - CoinFlight.HiddenCoins;

    public static Node Create()
    {
        var balance = new CoinBalance();
        return new Panel("RubyBalance")
        {
            Picture = "ui/bar", Size = (188, 60), Children = [balance.number, balance.coin], Components = [balance],
        };
    }

    /// <summary>Creates a coin balance in front of the scene, for the time in which the player buys or wins something.</summary>
    public static Node CreateOverlay()
    {
        var balance = Create();
        balance.Anchor = Anchor.TopRight;
        balance.AddComponent(new OverlayPlacement());
        return balance;
    }

    /// <summary>Creates a coin balance that opens the shop when it is clicked.</summary>
    /// <param name="advertisesNoAds">Whether the button may advertise that the shop sells the game without ads.</param>
    public static Node CreateShopButton(bool advertisesNoAds = false) => new Button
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
        Components = [new ButtonOpenDialog { dialogType = DialogType.Shop }, new AdsOnSaleIconCtrl { CanShowIcon = advertisesNoAds }],
    };

    protected override void OnEnable()
    {
        targetCoins = ArrivedCoins;
        Show(targetCoins);
    }

    protected override void OnUpdate()
    {
        if (targetCoins != ArrivedCoins) CountTo(ArrivedCoins);
    }

    private void CountTo(int coins)
    {
        targetCoins = coins;
        countTween?.Kill();
        countTween = this.TweenValue(shownCoins, targetCoins, CountDuration, value => Show((int)MathF.Round(value)));
        coin.KillTweens();
        coin.Scale = Vec2.One;
        coin.PunchScale((0.2f, 0.2f), 0.3f, 2);
    }

    private void Show(int coins)
    {
        shownCoins = coins;
        number.SetNumber(coins, "N0");
    }

    /// <summary>
    /// Places the coin balance of <see cref="CreateOverlay"/> exactly in front of the scene's own one, so that the player sees only one. In a wide
    /// window, the coin balance of a level isn't in the corner but further left.
    /// </summary>
    private sealed class OverlayPlacement : Component
    {
        private readonly Node? sceneBalance = Stage.World.FindDeep<CoinBalance>()?.Node;

        protected override void OnCreate() => Place();
        protected override void OnLateUpdate() => Place();

        private void Place()
        {
            Node.Position = CornerOffset;
            if (sceneBalance is not { ActiveInHierarchy: true }) return;
            var corner = Node.WorldPosition;
            var scenePosition = sceneBalance.WorldPosition;
            // While a panel is open, the map moves its own coin balance out of the screen. This one then stays in the corner.
            var isAtUsualHeight = Math.Abs(scenePosition.Y - corner.Y) < 1;
            if (isAtUsualHeight && scenePosition.X < corner.X) Node.WorldPosition = scenePosition;
        }
    }
}
