/*
 * Builds the node tree of the bowl game's page and the row of helper buttons. The nodes that
 * change during play are fields, so that the page's other code can reach them after CreateView has
 * put them into the tree: OnUpdate writes the clock, and OnMatched bursts the sparks. OnAwake
 * fills the helper row separately. The buttons reach the game through Controller, which StartLevel
 * assigns when the page opens.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game.Bowl;

// Creates the content of the page.
public sealed partial class UITile3DGameLevel
{
    private const float PropSpacing = 243;

    private readonly Tile3dScene scene = new();

    private readonly Caption levelText = new("", 40, Theme.Blue) { Size = (300, 60), Y = -42 };
    private readonly Label timeText = new("CountDown") { TextSize = 32, X = 14, Size = (110, 44) };
    /// <summary>
    /// Tile3dSceneAdapter keeps the top 408 units of the page free of the bowl, so moving this row
    /// down may also need a change to its TopSpace.
    /// </summary>
    private readonly GoalRow goalRow = new() { Anchor = Top, Y = -306 };
    private readonly Node propRow = new("Props") { Anchor = Bottom };
    /// <summary>
    /// Starts transparent. ShowFrozen fades it in and out over half a second.
    /// </summary>
    private readonly Panel frostOverlay = new("Frost") { Picture = "ui/edge-light", Anchor = Fill, Color = FreezeSign.IceColor, Alpha = 0 };
    /// <summary>
    /// OnUpdate compares the Active flag of this sign with the frozen state and calls ShowFrozen
    /// only if they differ. Changing the flag elsewhere would therefore trigger or suppress the
    /// fade and the clock's color change.
    /// </summary>
    private readonly FreezeSign freezeSign = new() { Position = (-134, -98) };
    private readonly Particles matchEffect = new("Eliminating")
    {
        Picture = "ui/spark", Lifetime = (0.4f, 0.8f), Speed = (160, 620), Drag = 3, ParticleSize = (34, 80),
        Tints = ["#fff3b0", "#ffd76b", "#ffffff"], SizesOverLifetime = [1, 0.7f, 0],
    };
    private readonly Confetti confetti = new();

    /// <summary>The buttons for helpers, such as the magnet.</summary>
    private TileGamePropItem[] propButtons = [];

    protected override Node CreateView()
    {
        var pauseButton = new Button { Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/pause", Size = (92, 92), Click = ClickClose };
        var clock = new Panel("Clock")
        {
            Picture = "ui/bar", Size = (152, 50), Y = -98,
            Children = [timeText, new Panel { Picture = "ui/icon-stopwatch", Size = (52, 52), Anchor = Left, X = 18 }],
        };
        var coinBalance = CoinBalance.CreateShopButton();
        return new Node("Level")
        {
            Anchor = Fill,
            Children = [
                scene,
                frostOverlay,
                new ScaledWidgets(pauseButton) { Anchor = TopLeft, Position = (99, -99) },
                new ScaledWidgets(levelText, freezeSign, clock) { Anchor = Top },
                new ScaledWidgets(coinBalance) { Anchor = TopRight, Position = CoinBalance.CornerOffset * ScaledWidgets.ScaleFactor },
                goalRow,
                propRow,
                matchEffect,
                confetti,
            ],
        };
    }

    /// <summary>
    /// The buttons need instance members, which a field initializer can't use, so propButtons stays
    /// empty until this runs.
    /// </summary>
    protected override void OnAwake()
    {
        propButtons = CreatePropButtons();
        foreach (var (index, button) in propButtons.Index())
            propRow.Add(new ScaledWidgets(button) { X = CenteredRow.GetX(index, propButtons.Length, PropSpacing) });
        propRow.AddComponent(new Tile3dAdapter(scene.Adapter));
    }

    /// <summary>
    /// Controller is read inside the lambdas, at the time of each call. Binding a method such as
    /// Controller.Magnet directly would fail while Controller is still null, or keep an earlier
    /// level's controller.
    /// </summary>
    private TileGamePropItem[] CreatePropButtons()
    {
        // The first two helpers check the controller's condition in HasEffect, but the last two
        // include it in CanUse and set no HasEffect.
        return
        [
            new(TileGamePropId.TILE3D_MAGNET)
            {
                CanUse = IsLevelUndecided,
                HasEffect = () => Controller.HasMagnetTargets,
                Use = () => UseWithSound(Sound.Tile.Tile_Prop_Magnet, Controller.Magnet),
            },
            new(TileGamePropId.TILE3D_REVERT)
            {
                CanUse = IsLevelUndecided,
                HasEffect = () => Controller.CanUseRevert(),
                Use = () => UseWithSound(Sound.Tile.Tile3D_recall, Controller.RevertOne),
            },
            new(TileGamePropId.TILE3D_SHUFFLE)
            {
                CanUse = () => IsInForeground && Controller.CanUseShuffle(),
                Use = () => UseWithSound(Sound.Tile.Tile3D_boomerang, Controller.Shuffle),
            },
            new(TileGamePropId.TILE3D_FROZEN)
            {
                CanUse = () => IsInForeground && Controller.CanUseFrozen(),
                Use = () => UseWithSound(Sound.Tile.Time_Freezer, Controller.Frozen),
            },
        ];

        bool IsLevelUndecided() => IsInForeground && !Controller.IsDecided;

        // The button has already checked whether the helper has an effect, so the result of its method isn't needed.
        static void UseWithSound(Sound.Tile sound, Func<bool> useHelper)
        {
            // Without a sound player, the helper still runs, only silently.
            Sound.Instance?.Play(sound, 1);
            useHelper();
        }
    }
}
