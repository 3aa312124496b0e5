namespace Quillet.Game;

/// <summary>The road of a turn. It is lit as far as one has come, and each level that is won lights its pumpkin.</summary>
public sealed class HalloweenRoad : Node
{
    private const float Wide = 44, Edge = 8;
    private const int Steps = 24;

    /// <summary>It winds from below the tallest window to the door of the house.</summary>
    private static readonly Vec2[] way =
    [
        (-480, -1120), (-400, -960), (-320, -800), (-240, -650), (-60, -520), (180, -440), (240, -306), (70, -222), (-160, -160),
        (-220, -50), (-60, 20), (140, 66), (140, 140), (52, 188), (16, 216), (16, 240),
    ];

    /// <summary>Where the levels stand, with their pumpkins, and the two boxes.</summary>
    private static readonly (Vec2 Place, Vec2 Pumpkin)[] levels =
        [((-38, -510), (62, -560)), ((236, -370), (136, -310)), ((40, -214), (-48, -280)), ((-70, 16), (34, -30)), ((148, 74), (232, 54))];
    private static readonly Vec2[] boxes = [(-214, -96), (110, 196)];

    private readonly List<Vec2> road = [.. CUtils.GetCurvePoints(way, Steps)];
    private readonly Line edge = new("Edge") { Thickness = Wide + Edge, Color = "#c98a5c" }, lit = new("Lit") { Thickness = Wide, Color = "#ffd9a0" };
    private readonly ButterFlyMapLevelBtn[] buttons;
    private readonly Panel[] pumpkins;
    private readonly Button[] gifts;
    /// <summary>How far the light reaches along the road.</summary>
    private int light;

    public HalloweenRoad()
    {
        AddComponent(new ScaleToFit());
        Add(new Panel("House") { Picture = "halloween/house", Size = (360, 312), Position = (16, 332) });
        Add(new Line("Dark") { Thickness = Wide, Color = "#c9b3ee6a", Points = [.. road] });
        Add(edge);
        Add(lit);
        pumpkins = Array.ConvertAll(levels, level => Add(new Panel("Pumpkin") { Size = (150, 100), Position = level.Pumpkin }));
        Add(new Panel("Ghost") { Picture = "halloween/ghost", Size = (68, 108), Position = (210, -96) });
        buttons = [.. levels.Select((level, i) => Add(new ButterFlyMapLevelBtn(i, () => LevelClicked?.Invoke(i)) { Position = level.Place }))];
        gifts = [.. boxes.Select((place, i) => Add(new Button
        {
            Name = $"Gift {i + 1}", Picture = "journey/gift", DisabledPicture = "journey/gift-open", Position = place, Click = () => BoxClicked?.Invoke(i),
        }))];
    }

    public Action<int>? LevelClicked { get; set; }
    /// <summary>Told of a box that is still closed.</summary>
    public Action<int>? BoxClicked { get; set; }

    /// <summary>Shows so many levels as won, and the boxes as open up to this one.</summary>
    public void Show(int won, int box)
    {
        ShowLevels(won);
        for (var i = 0; i < gifts.Length; i++) ShowBox(i, open: i <= box);
        Light(Reach(won));
    }

    /// <summary>The light runs on to the next level, or back where the way goes dark.</summary>
    public IEnumerator<Wait> AnimateLight(int won, float seconds)
    {
        if (Reach(won) < light) ShowLevels(won);
        yield return Wait.For(Run(Reach(won), seconds));
        ShowLevels(won);
        if (won < buttons.Length) buttons[won].PunchScale((0.25f, 0.25f), 0.5f, 3);
    }

    /// <summary>The light runs on to a box, which opens.</summary>
    public IEnumerator<Wait> OpenBox(int box, float seconds)
    {
        yield return Wait.For(Run(Reach(gifts[box].LocalPosition), seconds));
        Sound.instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        ShowBox(box, open: true);
        gifts[box].PunchScale((0.35f, 0.35f), 0.7f, 4);
        gifts[box].Add(CellEffects.CreateSplash());
        yield return Wait.Seconds(0.7f);
    }

    private void ShowLevels(int won)
    {
        foreach (var button in buttons) button.Show(won);
    }

    private void ShowBox(int box, bool open)
    {
        var wide = box == gifts.Length - 1 ? 118 : 96;
        (gifts[box].Interactable, gifts[box].Size) = (!open, (wide, wide * (open ? 1.08f : 0.94f)));
    }

    /// <summary>
    /// As far as the level that comes next; the last win lights the way to the door. Where a new night has begun since the last win,
    /// the way starts before the first level.
    /// </summary>
    private int Reach(int won) => won < levels.Length ? Reach(levels[Math.Max(won, 0)].Place) : road.Count;
    private int Reach(Vec2 place) => road.IndexOf(road.MinBy(point => Vec2.Distance(point, place))) + 1;

    private Tween Run(int to, float seconds) => this.TweenValue(light, to, seconds, value => Light((int)value)).Ease(Ease.SineInOut);

    /// <summary>Whatever the light has passed is lit.</summary>
    private void Light(int count)
    {
        light = count;
        foreach (var line in (Line[])[edge, lit])
        {
            line.Points.Clear();
            line.Points.AddRange(road.Take(count));
        }
        for (var i = 0; i < levels.Length; i++) pumpkins[i].Picture = Reach(i) < count ? "halloween/pumpkin-lit" : "halloween/pumpkin";
    }
}
