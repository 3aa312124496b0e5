namespace Quillet.Game;

/// <summary>
/// The road on the Halloween map, with the levels of a round, their pumpkins and two gift boxes. It is lit up to the next level to play, and the pumpkins
/// of won levels burn.
/// </summary>
public sealed class HalloweenRoad : Node
{
    private const float RoadWidth = 44, EdgeWidth = 8;
    private const float BoxOpenDuration = 0.7f;
    private const int PointsPerSegment = 24;

    /// <summary>The control points of the curve. The road begins below the lower edge of the highest window and ends at the door of the house.</summary>
    private static readonly Vec2[] ControlPoints =
    [
        (-480, -1120), (-400, -960), (-320, -800), (-240, -650), (-60, -520), (180, -440), (240, -306), (70, -222), (-160, -160),
        (-220, -50), (-60, 20), (140, 66), (140, 140), (52, 188), (16, 216), (16, 240),
    ];

    /// <summary>Positions of the level buttons and their pumpkins.</summary>
    private static readonly (Vec2 Position, Vec2 Pumpkin)[] LevelSpots =
        [((-38, -510), (62, -560)), ((236, -370), (136, -310)), ((40, -214), (-48, -280)), ((-70, 16), (34, -30)), ((148, 74), (232, 54))];
    private static readonly Vec2[] BoxPositions = [(-214, -96), (110, 196)];

    private readonly List<Vec2> roadPoints = [.. CUtils.GetCurvePoints(ControlPoints, PointsPerSegment)];
    private readonly Line litEdge = new("Edge") { Thickness = RoadWidth + EdgeWidth, Color = "#c98a5c" };
    private readonly Line litRoad = new("Lit") { Thickness = RoadWidth, Color = "#ffd9a0" };
    private readonly ButterFlyMapLevelBtn[] buttons;
    private readonly Panel[] pumpkins;
    private readonly Button[] gifts;

    /// <summary>The number of road points that are lit.</summary>
    private int litCount;

    public HalloweenRoad()
    {
        AddComponent(new ScaleToFit());
        Add(new Panel("House") { Picture = "halloween/house", Size = (360, 312), Position = (16, 332) });
        Add(new Line("Dark") { Thickness = RoadWidth, Color = "#c9b3ee6a", Points = [.. roadPoints] });
        Add(litEdge);
        Add(litRoad);
        pumpkins = Array.ConvertAll(LevelSpots, level => Add(new Panel("Pumpkin") { Size = (150, 100), Position = level.Pumpkin }));
        Add(new Panel("Ghost") { Picture = "halloween/ghost", Size = (68, 108), Position = (210, -96) });
        buttons = [.. LevelSpots.Select((level, i) => Add(new ButterFlyMapLevelBtn(i, () => LevelClicked?.Invoke(i)) { Position = level.Position }))];
        gifts = [.. BoxPositions.Select((position, i) => Add(new Button
        {
            Name = $"Gift {i + 1}", Picture = "journey/gift", DisabledPicture = "journey/gift-open", Position = position, Click = () => BoxClicked?.Invoke(i),
        }))];
    }

    public Action<int>? LevelClicked { get; set; }

    /// <summary>Called with the index of a closed box that was clicked.</summary>
    public Action<int>? BoxClicked { get; set; }

    /// <summary>Updates the road without an animation.</summary>
    /// <param name="wonLevels">The number of levels that are won.</param>
    /// <param name="lastOpenBox">The last box that is open; -1 for none.</param>
    public void Show(int wonLevels, int lastOpenBox)
    {
        ShowLevels(wonLevels);
        for (var i = 0; i < gifts.Length; i++) ShowBox(i, isOpen: i <= lastOpenBox);
        SetLitCount(GetLitCount(wonLevels));
    }

    /// <summary>Moves the end of the light to the next level, or back after a loss.</summary>
    public IEnumerator<Wait> AnimateLight(int wonLevels, float seconds)
    {
        if (GetLitCount(wonLevels) < litCount) ShowLevels(wonLevels);
        yield return Wait.For(AnimateLitCount(GetLitCount(wonLevels), seconds));
        ShowLevels(wonLevels);
        if (wonLevels < buttons.Length) buttons[wonLevels].PunchScale((0.25f, 0.25f), 0.5f, 3);
    }

    /// <summary>Moves the end of the light to a box and opens it.</summary>
    public IEnumerator<Wait> OpenBox(int box, float seconds)
    {
        yield return Wait.For(AnimateLitCount(CountPointsUpTo(gifts[box].LocalPosition), seconds));
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        ShowBox(box, isOpen: true);
        gifts[box].PunchScale((0.35f, 0.35f), BoxOpenDuration, 4);
        gifts[box].Add(CellEffects.CreateSplash());
        yield return Wait.Seconds(BoxOpenDuration);
    }

    private void ShowLevels(int wonLevels)
    {
        foreach (var button in buttons) button.Show(wonLevels);
    }

    private void ShowBox(int box, bool isOpen)
    {
        var width = box == gifts.Length - 1 ? 118 : 96;
        gifts[box].Interactable = !isOpen;
        // The picture of the open box is higher.
        gifts[box].Size = (width, width * (isOpen ? 1.08f : 0.94f));
    }

    /// <summary>Returns how many points of the road are lit: up to the next level to win, or up to the door when all levels are won.</summary>
    /// <param name="wonLevels">-1 if a new night has begun since the last win. The light then ends at the first level.</param>
    private int GetLitCount(int wonLevels)
    {
        if (wonLevels >= LevelSpots.Length) return roadPoints.Count;
        var nextLevel = Math.Max(wonLevels, 0);
        return CountPointsUpTo(LevelSpots[nextLevel].Position);
    }

    /// <summary>Returns the number of road points up to the one that is nearest to a position.</summary>
    private int CountPointsUpTo(Vec2 position) => roadPoints.IndexOf(roadPoints.MinBy(point => Vec2.Distance(point, position))) + 1;

    private Tween AnimateLitCount(int targetCount, float seconds) =>
        this.TweenValue(litCount, targetCount, seconds, value => SetLitCount((int)value)).Ease(Ease.SineInOut);

    /// <summary>Lights the first points of the road, and the pumpkins of the levels that the light has passed.</summary>
    private void SetLitCount(int count)
    {
        litCount = count;
        foreach (var line in (Line[])[litEdge, litRoad])
        {
            line.Points.Clear();
            line.Points.AddRange(roadPoints.Take(count));
        }
        for (var i = 0; i < LevelSpots.Length; i++) pumpkins[i].Picture = GetLitCount(i) < count ? "halloween/pumpkin-lit" : "halloween/pumpkin";
    }
}
