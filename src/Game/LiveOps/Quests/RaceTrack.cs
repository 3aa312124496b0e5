namespace Quillet.Game;

/// <summary>
/// The way of the level race, through a meadow. All steps are in sight. The next one is a golden plate with the longest way before it,
/// on which the player's face stands as far as the wins reach.
/// </summary>
public sealed class RaceTrack : Panel
{
    /// <summary>How long the joy over a step lasts.</summary>
    public const float CheerDuration = 0.6f;

    private const float Wide = 584, High = 684, Foot = 56, Head = 70, TurnTime = 0.7f;
    /// <summary>The room that the next step needs before and behind it.</summary>
    private const float Before = 134, Behind = 54, PlateHigh = 168;

    /// <summary>Trees and the like: where they stand, and how high they are.</summary>
    private static readonly (Picture Picture, Vec2 At, float High)[] scenery =
    [
        ("things/1_large2", (-254, 240), 96), ("things/1_tall3", (266, 216), 62), ("things/1_tall1", (-262, 122), 66),
        ("things/1_tall2", (262, 46), 70), ("things/1_low2", (252, -304), 50),
    ];

    private static readonly Vec2[] flowers =
    [
        (-164, 300), (-98, 314), (230, 314), (266, 160), (-264, 70), (-208, 40), (160, 192), (-146, 138), (136, 60), (200, 18),
        (-250, -208), (-184, -192), (-124, -216), (60, -314), (140, -308), (-28, -318),
    ];

    private readonly RaceStop[] stops;
    private readonly List<Panel> things = [];
    private readonly Line shade = new() { Thickness = 38, Color = "#b4d688", Y = -5 },
        surface = new() { Thickness = 38, Color = Theme.Cream },
        trodden = new() { Thickness = 24, Color = "#ffb52e" };
    private readonly Panel plate = new("Next") { Picture = "gifts/next", Size = (748, 248) };
    private readonly Label count = new() { TextSize = 29 };
    private readonly Panel tag;
    private readonly Photo face = new(96) { url = Data.FireBaseData.Appearance.Picture };

    /// <summary>The corners of the way: where it begins, where it comes to each step and leaves it, and the middle of the plate.</summary>
    private Vec2[] corners;
    private int next;
    /// <summary>Steps that lie behind the player, and the share of the way to the next.</summary>
    private float gone;

    public RaceTrack(IReadOnlyList<ActivityItemGearData> steps, Func<ActivityItemGearData, bool> isWon)
    {
        (Name, Picture, Color, Size, Steps) = ("Way", "ui/box-40", "#d3ecab", (Wide, High), steps);
        foreach (var (i, at) in flowers.Index())
            Add(new Panel { Picture = "ui/dot", Color = i % 2 == 0 ? Color.White : "#ff9ebb", Size = (10, 10), Position = at });
        foreach (var (picture, at, high) in scenery)
            things.Add(Add(new Panel { Picture = picture, Size = picture.Size * (high / picture.Size.Y), Position = at + (0, high * 0.44f) }));
        foreach (var line in (Line[])[shade, surface, trodden]) Add(line);
        stops = [.. steps.Select((step, i) => Add(new RaceStop(step, Side(i), isLast: i == steps.Count - 1)))];
        foreach (var (stop, step) in stops.Zip(steps)) stop.Show(isWon(step));
        Add(plate);
        tag = Add(new Panel("Wins") { Picture = "ui/pill", Color = Theme.Ink, Children = [count] });
        Add(face);

        next = Following;
        corners = Lay();
        if (next < stops.Length) stops[next].Alpha = 0;
        else plate.Alpha = 0;
        ShowNext();
    }

    public IReadOnlyList<ActivityItemGearData> Steps { get; }

    private int Following => Array.FindIndex(stops, static stop => !stop.IsWon) is >= 0 and var open ? open : stops.Length;

    private static string Wins(int count) => count == 1 ? "1 win" : $"{count} wins";

    /// <summary>Steps stand left and right of the middle by turns.</summary>
    private static int Side(int step) => step % 2 == 0 ? -1 : 1;

    /// <param name="gone">The steps that lie behind the player, and the share of the way to the next.</param>
    public void ShowProgress(float gone)
    {
        this.gone = gone;
        var (from, done) = (Math.Min((int)gone, Steps.Count - 1), gone >= Steps.Count);
        var before = from == 0 ? 0 : Steps[from - 1].gear;
        count.Text = done ? LanguageManager.Get("Common_Text_Max") : Wins((int)MathF.Round(float.Lerp(before, Steps[from].gear, gone - from)));
        var (at, beside) = Player();
        Put(at, beside);
    }

    /// <summary>The next step was reached.</summary>
    public void ShowStepReached(ActivityItemGearData step)
    {
        for (var i = 0; i < stops.Length; i++)
            if (Steps[i] == step) stops[i].Show(won: true);
        plate.Add(new CheckMark(72) { Position = (296, 62) }).PunchScale((0.4f, 0.4f), CheerDuration, 2);
        face.PunchScale((0.2f, 0.2f), CheerDuration, 3);
        plate.FindDeep<Particles>()?.Burst(24);
        Sound.instance?.Play(Sound.Others.Getmedal, 1);
    }

    /// <summary>Then the one behind it takes its place.</summary>
    public IEnumerator<Wait> MoveToNextStep()
    {
        if (Following == next) yield break;
        var (was, from, at, beside) = (next, corners, face.Position, tag.Position - face.Position);
        next = Following;
        var to = Lay();
        stops[was].FadeTo(1, TurnTime / 2).Delay(TurnTime / 2);
        if (next < stops.Length) stops[next].FadeTo(0, TurnTime / 2);
        ShowNext();
        yield return Wait.For(this.TweenValue(0, 1, TurnTime, share =>
        {
            corners = [.. from.Zip(to, (a, b) => Vec2.Lerp(a, b, share))];
            var (then, besideThen) = Player();
            Put(Vec2.Lerp(at, then, share), Vec2.Lerp(beside, besideThen, share));
        }).Ease(Ease.CubicInOut));
    }

    private void ShowNext()
    {
        plate.DestroyChildrenNow();
        if (next == stops.Length)
        {
            plate.FadeTo(0, TurnTime / 2);
            return;
        }
        var prizes = Steps[next].Gift.Prizes.ToList();
        var size = prizes.Count > 1 ? 0.6f : 1;
        plate.Add(new Label { Text = Wins(Steps[next].gear), TextSize = 66, MinTextSize = 40, Size = (270, 90), Color = "#5f3307", X = -164 });
        plate.Add(new Particles
        {
            Picture = "ui/spark", Size = (230, 130), X = 126, Rate = 3, Lifetime = (0.6f, 1.3f), Speed = 0, PieceSize = (14, 34),
            ColorsOverLifetime = [Color.Clear, Color.White, Color.Clear],
        });
        var row = plate.Add(new Row { FitWidth = true, FitHeight = true, Spacing = 12 * size, X = 154 });
        foreach (var prize in prizes)
        {
            row.Add(new Panel { Picture = prize.Icon, Size = Vec2.One * 124 * size });
            row.Add(new Label { Text = prize.ShortText, TextSize = 64 * size, Color = "#5f3307" });
        }
        row.Scale = Vec2.One * 0.6f;
        row.ScaleTo(1, TurnTime).Ease(Ease.BackOut);
    }

    private Vec2[] Lay()
    {
        var (all, open) = (new Vec2[2 * stops.Length + 2], next < stops.Length);
        var pitch = (High - Foot - Head - (open ? Before + Behind : 0)) / Math.Max(stops.Length - 1, 1);
        var y = Foot - High / 2;
        all[0] = (-140 * Side(0), y);
        for (var i = 0; i < stops.Length; i++)
        {
            if (i == next) y += Before;
            var stop = new Vec2(Side(i) * (open && i == next - 1 ? 74 : 42), y);
            (all[2 * i + 1], all[2 * i + 2]) = i == next ? ((Side(i) * 170, y - 66), (0, y + 40)) : (stop, stop);
            if (i == next || !open) all[^1] = (0, y);
            y += i == next ? pitch + Behind : pitch;
        }
        if (next > 0) all[0] = all[1];
        return all;
    }

    /// <summary>Where the face stands, and the wins beside it.</summary>
    private (Vec2 At, Vec2 Beside) Player()
    {
        var wide = count.TextExtent.X / 2 + 60;
        if (next == stops.Length) return (corners[^2], (-Side(next - 1) * wide, 0));
        // The plate can still be read above the face.
        var (from, to, share) = (corners[2 * next], corners[2 * next + 1] - (0, 26), Math.Clamp(gone - next, 0, 1));
        // Beside the last step, not on it.
        if (next > 0) from = Vec2.Lerp(from, to, 80 / Vec2.Distance(from, to));
        return (Vec2.Lerp(from, to, share), Vec2.Lerp((Side(next) * wide, -30), (Side(next) * 30, -68), share));
    }

    private void Put(Vec2 at, Vec2 beside)
    {
        for (var i = 0; i < stops.Length; i++) stops[i].Position = corners[2 * i + 1];
        plate.Position = corners[^1];
        foreach (var line in (Line[])[shade, surface, trodden]) line.Points.Clear();
        surface.Points.AddRange(corners.AsSpan()[..^1]);
        shade.Points.AddRange(surface.Points);
        trodden.Points.AddRange(corners.AsSpan(0, Math.Min(2 * next + 1, corners.Length - 1)));
        trodden.Points.Add(at);
        face.Position = at;
        (tag.Size, tag.Position) = ((count.TextExtent.X + 72, 50), at + beside);
        count.X = Math.Clamp(beside.X / 8, -12, 12);
        // Nothing looks out from behind the plate.
        foreach (var thing in things)
            thing.Alpha = plate.Alpha == 0 ? 1 : Math.Clamp((Math.Abs(thing.Y - plate.Y) - (PlateHigh + thing.Height) / 2) / 20 + 1, 0, 1);
    }
}

/// <summary>A step of the race: its wins on a disc, and beside that what it brings.</summary>
public sealed class RaceStop(ActivityItemGearData step, int side, bool isLast) : Node($"Step {step.gear}")
{
    public bool IsWon { get; private set; }

    public void Show(bool won)
    {
        IsWon = won;
        DestroyChildrenNow();
        if (isLast) Add(new Panel { Picture = "ui/icon-flag", Size = (46, 46), Position = won ? (50, 40) : (10, 42) });
        var gifts = Add(new Row
        {
            Picture = "ui/box-20", Color = Theme.Cream.Fade(0.8f), Height = 48, FitWidth = true, Padding = (won ? 6 : 18, 0, 14, 0),
            Spacing = 7, Pivot = (side < 0 ? 1 : 0, 0.5f), X = side * 48,
        });
        if (won) gifts.Add(new CheckMark(38));
        foreach (var prize in step.Gift.Prizes)
        {
            gifts.Add(new Panel { Picture = prize.Icon, Size = (38, 38), Alpha = won ? 0.55f : 1 });
            gifts.Add(new Label { Text = prize.ShortText, TextSize = 27, Color = Theme.Ink, Alpha = won ? 0.55f : 1 });
        }
        Add(won ? new Panel { Picture = "ui/node-current", Size = (84, 84), Children = [new Caption($"{step.gear}", 34, Theme.Gold) { Y = 2 }] }
            : new Panel { Picture = "ui/disc-white", Size = (72, 72), Children = [new Label { Text = $"{step.gear}", TextSize = 27, Color = Theme.Ink }] });
    }
}
