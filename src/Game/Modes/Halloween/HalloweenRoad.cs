namespace Quillet.Game;

/// <summary>
/// The road on the map of the Halloween event, with five levels, a pumpkin beside each, and two gift boxes. Lights show how far the player has come.
/// </summary>
public sealed class HalloweenRoad : Node
{
    private const float RoadWidth = 44, EdgeWidth = 8;
    private const float BoxOpenDuration = 0.7f;
    private const int PointsPerSegment = 24;

    /// <summary>The control points of the road's curve. It starts below the visible part of the map, and ends at the door of the house.</summary>
    private static readonly Vec2[] ControlPoints =
    [
        (-480, -1120), (-400, -960), (-320, -800), (-240, -650), (-60, -520), (180, -440), (240, -306), (70, -222), (-160, -160),
        (-220, -50), (-60, 20), (140, 66), (140, 140), (52, 188), (16, 216), (16, 240),
    ];

    /// <summary>The positions of the level buttons, and of the pumpkin beside each button.</summary>
    private static readonly (Vec2 Position, Vec2 Pumpkin)[] LevelSpots =
    [
        ((-38, -510), (62, -560)), ((236, -370), (136, -310)), ((40, -214), (-48, -280)), ((-70, 16), (34, -30)), ((148, 74), (232, 54)),
    ];

    private static readonly Vec2[] BoxPositions = [(-214, -96), (110, 196)];

    private readonly List<Vec2> roadPoints = [.. CUtils.GetCurvePoints(ControlPoints, PointsPerSegment)];
    private readonly Line litEdge = new("Edge") { Thickness = RoadWidth + EdgeWidth, Color = "#c98a5c" };
    private readonly Line litRoad = new("Lit") { Thickness = RoadWidth, Color = "#ffd9a0" };
    private readonly ButterFlyMapLevelBtn[] buttons;
    private readonly Panel[] pumpkins;
    private readonly Button[] gifts;

    /// <summary>How many points of the road are lit, counted from its beginning.</summary>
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
        buttons = new ButterFlyMapLevelBtn[LevelSpots.Length];
        for (var i = 0; i < buttons.Length; i++) buttons[i] = Add(CreateLevelButton(i));
        gifts = new Button[BoxPositions.Length];
        for (var i = 0; i < gifts.Length; i++) gifts[i] = Add(CreateGift(i));
    }

    public Action<int>? LevelClicked { get; set; }

    /// <summary>Called when a closed gift box is clicked. The argument is the box's index.</summary>
    public Action<int>? BoxClicked { get; set; }

    /// <summary>Updates the road without an animation.</summary>
    /// <param name="wonLevels">The number of levels that the player has won.</param>
    /// <param name="lastOpenBox">The index of the last open gift box; -1 if none is open.</param>
    public void Show(int wonLevels, int lastOpenBox)
    {
        ShowLevels(wonLevels);
        for (var i = 0; i < gifts.Length; i++) ShowBox(i, isOpen: i <= lastOpenBox);
        SetLitCount(GetLitCount(wonLevels));
    }

    /// <summary>Animates the lit part of the road. It becomes longer after a win, and shorter after a loss.</summary>
    public IEnumerator<Wait> AnimateLight(int wonLevels, float seconds)
    {
        var targetCount = GetLitCount(wonLevels);
        var isLoss = targetCount < litCount;
        // After a loss, the levels are locked before the road gets dark. After a win, the next level is unlocked when the light has reached it.
        if (isLoss) ShowLevels(wonLevels);
        yield return Wait.For(AnimateLitCount(targetCount, seconds));
        ShowLevels(wonLevels);
        if (wonLevels < buttons.Length) buttons[wonLevels].PunchScale((0.25f, 0.25f), 0.5f, 3);
    }

    /// <summary>Lights the road up to a gift box, and then opens the box.</summary>
    public IEnumerator<Wait> OpenBox(int box, float seconds)
    {
        yield return Wait.For(AnimateLitCount(CountPointsUpTo(gifts[box].LocalPosition), seconds));
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        ShowBox(box, isOpen: true);
        gifts[box].PunchScale((0.35f, 0.35f), BoxOpenDuration, 4);
        gifts[box].Add(CellEffects.CreateSplash());
        yield return Wait.Seconds(BoxOpenDuration);
    }

    private ButterFlyMapLevelBtn CreateLevelButton(int level) =>
        new(level, () => LevelClicked?.Invoke(level)) { Position = LevelSpots[level].Position };

    private Button CreateGift(int box) => new()
    {
        Name = $"Gift {box + 1}", Picture = "journey/gift", DisabledPicture = "journey/gift-open",
        Position = BoxPositions[box], Click = () => BoxClicked?.Invoke(box),
    };

    private void ShowLevels(int wonLevels)
    {
        foreach (var button in buttons) button.Show(wonLevels);
    }

    private void ShowBox(int box, bool isOpen)
    {
        var width = box == gifts.Length - 1 ? 118 : 96;
        gifts[box].Interactable = !isOpen;
        // The picture of an open gift box is taller than that of a closed one.
        gifts[box].Size = (width, width * (isOpen ? 1.08f : 0.94f));
    }

    /// <summary>Returns how many points of the road are lit: up to the next level, or the whole road if all levels are won.</summary>
    /// <param name="wonLevels">
    /// The number of won levels. It is -1 if a new night has begun since the last win. The light then ends at the first level.
    /// </param>
    private int GetLitCount(int wonLevels)
    {
        if (wonLevels >= LevelSpots.Length) return roadPoints.Count;
        var nextLevel = Math.Max(wonLevels, 0);
        return CountPointsUpTo(LevelSpots[nextLevel].Position);
    }

    /// <summary>Returns the number of road points up to the point that is nearest to this position.</summary>
    private int CountPointsUpTo(Vec2 position) => roadPoints.IndexOf(roadPoints.MinBy(point => Vec2.Distance(point, position))) + 1;

    private Tween AnimateLitCount(int targetCount, float seconds) =>
        this.TweenValue(litCount, targetCount, seconds, value => SetLitCount((int)value)).Ease(Ease.SineInOut);

    /// <summary>Lights this many points of the road, and the pumpkins beside the lit part.</summary>
    private void SetLitCount(int count)
    {
        litCount = count;
        foreach (var line in (Line[])[litEdge, litRoad])
        {
            line.Points.Clear();
            line.Points.AddRange(roadPoints.Take(count));
        }
        for (var i = 0; i < pumpkins.Length; i++)
        {
            var isLit = count > GetLitCount(wonLevels: i);
            pumpkins[i].Picture = isLit ? "halloween/pumpkin-lit" : "halloween/pumpkin";
        }
    }
}
