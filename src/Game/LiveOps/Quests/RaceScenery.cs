namespace Quillet.Game;

/// <summary>The flowers, trees and other scenery beside the race track.</summary>
internal sealed class RaceScenery
{
    /// <summary>The height of the track that the golden plate covers.</summary>
    private const float PlateHeight = 168;

    private static readonly (Picture Picture, Vec2 Position, float Height)[] ItemLayouts =
    [
        ("things/1_large2", (-254, 240), 96), ("things/1_tall3", (266, 216), 62), ("things/1_tall1", (-262, 122), 66),
        ("things/1_tall2", (262, 46), 70), ("things/1_low2", (252, -304), 50),
    ];

    private static readonly Vec2[] FlowerPositions =
    [
        (-164, 300), (-98, 314), (230, 314), (266, 160), (-264, 70), (-208, 40), (160, 192), (-146, 138), (136, 60), (200, 18),
        (-250, -208), (-184, -192), (-124, -216), (60, -314), (140, -308), (-28, -318),
    ];

    private readonly List<Panel> items = [];

    public RaceScenery(Node track)
    {
        foreach (var (i, position) in FlowerPositions.Index())
        {
            var color = i % 2 == 0 ? Color.White : "#ff9ebb";
            track.Add(new Panel { Picture = "ui/dot", Color = color, Size = (10, 10), Position = position });
        }
        foreach (var (picture, position, height) in ItemLayouts)
        {
            var size = picture.Size * (height / picture.Size.Y);
            items.Add(track.Add(new Panel { Picture = picture, Size = size, Position = position + (0, height * 0.44f) }));
        }
    }

    /// <summary>Fades out trees and other items if the golden plate would cover a part of them.</summary>
    public void FadeNear(Panel plate)
    {
        foreach (var item in items)
        {
            var distanceToPlate = Math.Abs(item.Y - plate.Y) - (PlateHeight + item.Height) / 2;
            item.Alpha = plate.Alpha == 0 ? 1 : Math.Clamp(distanceToPlate / 20 + 1, 0, 1);
        }
    }
}
