namespace Quillet.Game;

/// <summary>The road of a turn. It is lit as far as one has come, and each level that is won lights its pumpkin.</summary>
public sealed class HalloweenRoad : Node
{
    private const float Wide = 44, Edge = 8;
    private const int Steps = 24;

    /// <summary>It winds from the lower edge to the door of the house.</summary>
    private static readonly Vec2[] way =
    [
        (-320, -800), (-240, -650), (-60, -520), (180, -440), (240, -306), (70, -222), (-160, -160), (-220, -50), (-60, 20), (140, 66), (140, 140), (52, 188), (16, 216), (16, 240),
    ];

    /// <summary>Where the levels stand, with their pumpkins, and the two boxes.</summary>
    private static readonly (Vec2 Place, Vec2 Pumpkin)[] levels =
        [((-38, -510), (62, -560)), ((236, -370), (136, -310)), ((40, -214), (-48, -280)), ((-70, 16), (34, -30)), ((148, 74), (232, 54))];
    private static readonly Vec2[] boxes = [(-214, -96), (110, 196)];

    private readonly List<Vec2> road = [];
    private readonly Line edge = new("Edge") { Thickness = Wide + Edge, Color = "#c98a5c" }, lit = new("Lit") { Thickness = Wide, Color = "#ffd9a0" };
    private readonly ButterFlyMapLevelBtn[] buttons;
    private readonly Panel[] pumpkins, gifts;

    public HalloweenRoad()
    {
        AddComponent(new Fits());
        for (var i = 1; i < way.Length - 2; i++)
            for (var step = 0; step < Steps; step++) road.Add(CUtils.Curve(way.AsSpan(i - 1, 4), step / (float)Steps));
        Add(new Panel("House") { Picture = "halloween/house", Size = (360, 312), Position = (16, 332) });
        Add(new Line("Dark") { Thickness = Wide, Color = "#c9b3ee6a", Points = [.. road] });
        Add(edge);
        Add(lit);
        pumpkins = Array.ConvertAll(levels, level => Add(new Panel("Pumpkin") { Size = (150, 100), Position = level.Pumpkin }));
        Add(new Panel("Ghost") { Picture = "halloween/ghost", Size = (68, 108), Position = (210, -96) });
        buttons = [.. levels.Select((level, i) => Add(new ButterFlyMapLevelBtn(i, () => LevelClicked?.Invoke(i)) { Position = level.Place }))];
        gifts = Array.ConvertAll(boxes, place => Add(new Panel("Box") { Picture = "ui/icon-gift", Size = (84, 84), Position = place }));
        gifts[^1].Size = (104, 104);
    }

    public Action<int>? LevelClicked { get; set; }

    /// <summary>Shows so many levels as won, and which boxes are open.</summary>
    public void Show(int won, int box)
    {
        for (var i = 0; i < levels.Length; i++)
        {
            buttons[i].Show(won);
            pumpkins[i].Picture = i < won ? "halloween/pumpkin-lit" : "halloween/pumpkin";
        }
        for (var i = 0; i < gifts.Length; i++) gifts[i].Alpha = i <= box ? 0.45f : 1;
        Light(Reach(won));
    }

    /// <summary>The light runs on to the next level, or back where the way goes dark.</summary>
    public IEnumerator<Wait> Go(int from, int to, int box, float seconds)
    {
        yield return Wait.For(this.Number(Reach(from), Reach(to), seconds, value => Light((int)value)).Ease(Ease.SineInOut));
        Show(to, box);
        if (to < buttons.Length) buttons[to].PunchScale((0.25f, 0.25f), 0.5f, 3);
    }

    public IEnumerator<Wait> Open(int box)
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        gifts[box].PunchScale((0.35f, 0.35f), 0.7f, 4);
        yield return Wait.Seconds(0.7f);
    }

    /// <summary>As far as the level that comes next; the last win lights the way to the door.</summary>
    private int Reach(int won)
    {
        if (won >= levels.Length) return road.Count;
        var place = levels[won].Place;
        return road.IndexOf(road.MinBy(point => Vec2.Distance(point, place))) + 1;
    }

    private void Light(int count)
    {
        foreach (var line in (Line[])[edge, lit])
        {
            line.Points.Clear();
            line.Points.AddRange(road.Take(count));
        }
    }

    /// <summary>The whole way stays in the window.</summary>
    private sealed class Fits : Component
    {
        protected override void OnStep()
        {
            var room = Node.Parent!.RealSize;
            Node.Scale = Vec2.One * Math.Min(room.X / 720, room.Y / 1280);
        }
    }
}
