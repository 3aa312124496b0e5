using static Quillet.Engine.Anchor;

namespace Quillet.Game.Bowl;

public sealed partial class UITile3DGameLevel
{
    private const float CardWay = 183;

    private readonly Tile3dScene scene = new();
    private readonly Dictionary<string, CardItem> cards = [];

    private readonly Caption levelText = new("", 40, Theme.Blue) { Size = (300, 60), Y = -42 };
    private readonly Label countDown = new("CountDown") { TextSize = 32, X = 14, Size = (110, 44) };
    private readonly Node goalContentRoot = new("Goals") { Anchor = Top, Y = -306 };
    private readonly Node props = new("Props") { Anchor = Bottom };
    private TileGamePropItem[] items = [];
    private readonly Panel frost = new("Frost") { Picture = "ui/edge-light", Anchor = Fill, Color = FreezeSign.IceColor, Alpha = 0 };
    private readonly FreezeSign frozenFor = new() { Position = (-134, -98) };
    private readonly Particles effect = new("Eliminating")
    {
        Picture = "ui/spark", Lifetime = (0.4f, 0.8f), Speed = (160, 620), Drag = 3, PieceSize = (34, 80),
        Tints = ["#fff3b0", "#ffd76b", "#ffffff"], SizesOverLifetime = [1, 0.7f, 0],
    };
    private readonly Confetti confetti = new();

    protected override Node CreateView() => new Node("Level")
    {
        Anchor = Fill,
        Children = [
            scene,
            frost,
            new ScaledWidgets(new Button { Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/pause", Size = (92, 92), Click = ClickClose })
            {
                Anchor = TopLeft, Position = (99, -99),
            },
            new ScaledWidgets(levelText, frozenFor, new Panel("Clock")
            {
                Picture = "ui/bar", Size = (152, 50), Y = -98,
                Children = [countDown, new Panel { Picture = "ui/icon-stopwatch", Size = (52, 52), Anchor = Left, X = 18 }],
            }) { Anchor = Top },
            new ScaledWidgets(CoinBalance.CreateShopButton()) { Anchor = TopRight, Position = CoinBalance.CornerOffset * ScaledWidgets.ScaleFactor },
            goalContentRoot,
            props,
            effect,
            confetti,
        ],
    };

    protected override void OnAwake()
    {
        items =
        [
            new(TileGamePropId.TILE3D_MAGNET)
            {
                CanUse = CanReach, HasEffect = () => controller.HasMagnetTargets, Use = () => Play(Sound.Tile.Tile_Prop_Magnet, controller.Magnet),
            },
            new(TileGamePropId.TILE3D_REVERT)
            {
                CanUse = CanReach, HasEffect = () => controller.CanUseRevert(), Use = () => Play(Sound.Tile.Tile3D_recall, controller.RevertOne),
            },
            new(TileGamePropId.TILE3D_SHUFFLE)
            {
                CanUse = () => IsInForeground && controller.CanUseShuffle(), Use = () => Play(Sound.Tile.Tile3D_boomerang, controller.Shuffle),
            },
            new(TileGamePropId.TILE3D_FROZEN)
            {
                CanUse = () => IsInForeground && controller.CanUseFrozen(), Use = () => Play(Sound.Tile.Time_Freezer, controller.Frozen),
            },
        ];
        foreach (var (place, item) in items.Index()) props.Add(new ScaledWidgets(item) { X = (place - 1.5f) * 243 });
        props.AddComponent(new Tile3dAdapter(scene.Adapter));

        bool CanReach() => IsInForeground && !controller.IsDecided;

        static void Play(Sound.Tile sound, Func<bool> use)
        {
            Sound.instance?.Play(sound, 1);
            use();
        }
    }

    private void ShowGoals()
    {
        foreach (var (place, (id, _)) in controller.GoalCards.Index())
        {
            var card = cards[id] = goalContentRoot.Add(new CardItem(id, place));
            card.SetCard(Tile3dResLoader.LoadSprite(id));
            card.PlayAnimation(-place * CardWay, (controller.GoalCards.Count - place) * 0.1f);
        }
        UpdateCard();
        Arrange(0);
    }

    private void UpdateCard()
    {
        foreach (var (id, card) in cards)
        {
            card.SetNum(Math.Max(controller.GoalCards[id], 0));
            if (card.Active == controller.GoalCards[id] > 0) continue;
            if (card.Active) card.Hide();
            else card.Show();
            Arrange(0.25f);
        }
    }

    /// <summary>Those that are still asked for stand in the middle.</summary>
    private void Arrange(float seconds)
    {
        var shown = cards.Values.Where(static card => card.Active).ToArray();
        foreach (var (place, card) in shown.Index()) card.MoveXTo((place - (shown.Length - 1) / 2f) * CardWay, seconds);
    }
}
