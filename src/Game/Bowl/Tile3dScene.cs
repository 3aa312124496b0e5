namespace Quillet.Game.Bowl;

/// <summary>
/// Displays the bowl game in three layers. The sky and the tray are at the back, and the tiles in the bowl are above them. Tiles that the player
/// presses or has taken are in front. The tiles in the bowl have their own camera, so that they are only drawn again when one of them moves.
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

    /// <summary>The camera that shows the tiles in the bowl.</summary>
    public TiltedCamera BowlCamera { get; } = new("Tile3dMainCamera") { Tilt = BowlPhysics.CameraTilt, DrawOrder = -3 };

    /// <summary>The camera that shows tiles in front of the bowl: those that the player presses or has taken.</summary>
    public TiltedCamera ForegroundCamera { get; } = new("Tile3dHandCamera") { Tilt = BowlPhysics.CameraTilt, DrawOrder = -2 };

    /// <summary>The slots of the tray, from left to right.</summary>
    public TraySlot[] Slots { get; } = [.. Enumerable.Range(0, Tile3dConst.Capacity).Select(CreateSlot)];

    public Node Tray { get; }

    /// <summary>The shadow under the bowl.</summary>
    public Panel BowlShadow { get; } = new("Shade") { Picture = "ui/glow", Size = (1240, 620), Color = ((Color)"#54356e").Fade(0.55f) };

    public Tile3dSceneAdapter Adapter { get; }

    private static TraySlot CreateSlot(int index) => new($"Slot{index}") { X = (index - Tile3dConst.Capacity / 2) * SlotSpacing };
}
