using static Quillet.Engine.Anchor;

namespace Quillet.Game.Bowl;

public sealed partial class UITile3DGameLevel
{
    private const float CardSpacing = 183;

    private readonly Tile3dScene scene = new();
    private readonly Dictionary<string, CardItem> cards = [];

    private readonly Caption levelText = new("", 40, Theme.Blue) { Size = (300, 60), Y = -42 };
    private readonly Label countDown = new("CountDown") { TextSize = 32, X = 14, Size = (110, 44) };
    private readonly Node goalContentRoot = new("Goals") { Anchor = Top, Y = -306 };
    private readonly Node props = new("Props") { Anchor = Bottom };
    private TileGamePropItem[] propButtons = [];
    private readonly Panel frostOverlay = new("Frost") { Picture = "ui/edge-light", Anchor = Fill, Color = FreezeSign.IceColor, Alpha = 0 };
    private readonly FreezeSign freezeSign = new() { Position = (-134, -98) };
    private readonly Particles matchEffect = new("Eliminating")
    {
        Picture = "ui/spark", Lifetime = (0.4f, 0.8f), Speed = (160, 620), Drag = 3, ParticleSize = (34, 80),
        Tints = ["#fff3b0", "#ffd76b", "#ffffff"], SizesOverLifetime = [1, 0.7f, 0],
    };
    private readonly Confetti confetti = new();

    protected override Node CreateView() => new Node("Level")
    {
        Anchor = Fill,
        Children = [
            scene,
            frostOverlay,
            new ScaledWidgets(new Button { Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/pause", Size = (92, 92), Click = ClickClose })
            {
                Anchor = TopLeft, Position = (99, -99),
            },
            new ScaledWidgets(levelText, freezeSign, new Panel("Clock")
            {
                Picture = "ui/bar", Size = (152, 50), Y = -98,
                Children = [countDown, new Panel { Picture = "ui/icon-stopwatch", Size = (52, 52), Anchor = Left, X = 18 }],
            }) { Anchor = Top },
            new ScaledWidgets(CoinBalance.CreateShopButton()) { Anchor = TopRight, Position = CoinBalance.CornerOffset * ScaledWidgets.ScaleFactor },
            goalContentRoot,
            props,
            matchEffect,
            confetti,
        ],
    };

    protected override void OnAwake()
    {
        propButtons =
        [
            new(TileGamePropId.TILE3D_MAGNET)
            {
                CanUse = CanUseProps, HasEffect = () => controller.HasMagnetTargets, Use = () => Play(Sound.Tile.Tile_Prop_Magnet, controller.Magnet),
            },
            new(TileGamePropId.TILE3D_REVERT)
            {
                CanUse = CanUseProps, HasEffect = () => controller.CanUseRevert(), Use = () => Play(Sound.Tile.Tile3D_recall, controller.RevertOne),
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
        foreach (var (index, button) in propButtons.Index()) props.Add(new ScaledWidgets(button) { X = (index - 1.5f) * 243 });
        props.AddComponent(new Tile3dAdapter(scene.Adapter));

        bool CanUseProps() => IsInForeground && !controller.IsDecided;

        static void Play(Sound.Tile sound, Func<bool> useProp)
        {
            Sound.instance?.Play(sound, 1);
            useProp();
        }
    }

    private void ShowGoals()
    {
        foreach (var (index, (id, _)) in controller.GoalCards.Index())
        {
            var card = goalContentRoot.Add(new CardItem(id, index));
            cards[id] = card;
            card.SetCard(Tile3dResLoader.LoadSprite(id));
            // All cards slide out from below the first one, the last card first.
            card.PlayAnimation(-index * CardSpacing, (controller.GoalCards.Count - index) * 0.1f);
        }
        UpdateCard();
        ArrangeCards(0);
    }

    private void UpdateCard()
    {
        foreach (var (id, card) in cards)
        {
            card.SetNum(Math.Max(controller.GoalCards[id], 0));
            if (card.Active == controller.GoalCards[id] > 0) continue;
            if (card.Active) card.Hide();
            else card.Show();
            ArrangeCards(0.25f);
        }
    }

    /// <summary>Centres the cards of all goals that aren't reached yet.</summary>
    private void ArrangeCards(float seconds)
    {
        var visibleCards = cards.Values.Where(static card => card.Active).ToArray();
        foreach (var (index, card) in visibleCards.Index()) card.MoveXTo((index - (visibleCards.Length - 1) / 2f) * CardSpacing, seconds);
    }
}
