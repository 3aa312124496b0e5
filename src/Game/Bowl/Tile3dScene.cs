namespace Quillet.Game.Bowl;

/// <summary>
/// The scene of the bowl game. It has three layers: sky and tray as flat pictures; above them the tiles in the bowl; and on top the tiles
/// that the player presses, or that fly or lie in the tray. The tiles in the bowl have their own camera, which draws them again only when
/// one of them moves.
/// </summary>
public sealed class Tile3dScene : Node
{
    private const float SlotSpacing = 141;

    public Tile3dScene() : base("Tile")
    {
        Anchor = Anchor.Fill;
        Tray = new Node("Tray")
        {
            Size = (1032, 180),
            Children = [
                new Panel { Picture = "ui/glow", Size = (1180, 330), Y = -24, Color = ((Color)"#1c2158").Fade(0.35f) },
                new Panel { Picture = "ui/box-28", Size = (1032, 180), Y = -9, Color = "#b87a3e" },
                new Panel { Picture = "ui/box-28", Size = (1032, 180), Color = "#f0c68c" },
                new Panel { Picture = "ui/box-28", Size = (1012, 160), Color = "#c98e50" },
                .. Slots,
            ],
        };
        Add(BowlCamera);
        Add(ForegroundCamera);
        Add(new Node("Back")
        {
            Layer = TileGameScene.BackLayer, Anchor = Anchor.Fill,
            Children = [new JourneySky(isSea: true), new CloudBank(330), BowlShadow, Tray],
        });
        Adapter = AddComponent(new Tile3dSceneAdapter(this));
    }

    /// <summary>Shows the tiles in the bowl.</summary>
    public TiltedCamera BowlCamera { get; } = new("Tile3dMainCamera") { Tilt = BowlPhysics.CameraTilt, DrawOrder = -3 };

    /// <summary>Shows tiles that are pressed, that fly, and that are in the tray.</summary>
    public TiltedCamera ForegroundCamera { get; } = new("Tile3dHandCamera") { Tilt = BowlPhysics.CameraTilt, DrawOrder = -2 };

    public Panel[] Slots { get; } = [.. Enumerable.Range(0, Tile3dConst.Capacity).Select(CreateSlot)];
    public Node Tray { get; }

    /// <summary>The shadow below the bowl.</summary>
    public Panel BowlShadow { get; } = new("Shade") { Picture = "ui/glow", Size = (1240, 620), Color = ((Color)"#54356e").Fade(0.55f) };

    public Tile3dSceneAdapter Adapter { get; }

    /// <summary>Shows or hides the golden frame of a slot. It marks tiles of which only one more is missing for a match.</summary>
    public void SetPairMarked(int slot, bool isMarked) => Slots[slot].Children[^1].Active = isMarked;

    /// <summary>Creates a slot of the tray. Its last child is the golden frame.</summary>
    private static Panel CreateSlot(int slot) => new($"Slot{slot}")
    {
        Picture = "ui/box-20", Size = (132, 141), X = (slot - Tile3dConst.Capacity / 2) * SlotSpacing, Color = "#8f5a30",
        Children = [
            new Panel { Picture = "ui/box-20", Size = (132, 132), Y = -4, Color = "#a66d3c" },
            new Panel("Pair")
            {
                Picture = "ui/box-20", Size = (134, 143), Color = "#ffc02e", Active = false,
                Children = [new Panel { Picture = "ui/box-20", Size = (120, 129), Color = "#d99a4e" }],
            },
        ],
    };
}
