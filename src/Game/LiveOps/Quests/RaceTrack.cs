namespace Quillet.Game;

/// <summary>
/// The track of the level race, which leads up through a meadow. It shows all steps, the next one as a large golden plate. The player's picture moves
/// along the track towards the plate, with the number of won levels beside it.
/// </summary>
public sealed class RaceTrack : Panel
{
    /// <summary>The duration of the animation for a reached step, in seconds.</summary>
    public const float CheerDuration = 0.6f;

    private const float PanelWidth = 584, PanelHeight = 684, BottomMargin = 56, TopMargin = 70;

    /// <summary>The additional space below and above the golden plate.</summary>
    private const float SpaceBelowPlate = 134, SpaceAbovePlate = 54;

    private const float PlateHeight = 168;

    /// <summary>The duration of the animation that moves the golden plate to the next step.</summary>
    private const float MoveDuration = 0.7f;

    /// <summary>How far the steps are from the middle of the track. The step before the golden plate is further out.</summary>
    private const float StepDistanceX = 42, LastStepDistanceX = 74;

    private static readonly Color PlateTextColor = "#5f3307";

    private static readonly (Picture Picture, Vec2 Position, float Height)[] SceneryItems =
    [
        ("things/1_large2", (-254, 240), 96), ("things/1_tall3", (266, 216), 62), ("things/1_tall1", (-262, 122), 66),
        ("things/1_tall2", (262, 46), 70), ("things/1_low2", (252, -304), 50),
    ];

    private static readonly Vec2[] FlowerPositions =
    [
        (-164, 300), (-98, 314), (230, 314), (266, 160), (-264, 70), (-208, 40), (160, 192), (-146, 138), (136, 60), (200, 18),
        (-250, -208), (-184, -192), (-124, -216), (60, -314), (140, -308), (-28, -318),
    ];

    private readonly RaceStop[] stops;
    private readonly List<Panel> scenery = [];
    private readonly Line shadow = new() { Thickness = 38, Color = "#b4d688", Y = -5 };
    private readonly Line surface = new() { Thickness = 38, Color = Theme.Cream };
    private readonly Line passedPart = new() { Thickness = 24, Color = "#ffb52e" };
    private readonly Panel plate = new("Next") { Picture = "gifts/next", Size = (748, 248) };
    private readonly Label winCountLabel = new() { TextSize = 29 };

    /// <summary>The dark background of <see cref="winCountLabel"/>.</summary>
    private readonly Panel winCountTag;

    private readonly Photo playerPicture = new(96) { Url = Data.FireBaseData.Appearance.Picture };

    /// <summary>
    /// The corners of the track: its beginning, two for each step (where the track reaches and leaves the step), and the centre of the golden plate.
    /// </summary>
    private Vec2[] corners;

    /// <summary>The index of the step that the golden plate shows. If all steps are won, this is the number of steps.</summary>
    private int nextIndex;

    /// <summary>The number of steps that the player has passed, and as a fraction the way to the next one.</summary>
    private float progress;

    public RaceTrack(IReadOnlyList<ActivityItemGearData> steps, Func<ActivityItemGearData, bool> isWon)
    {
        Steps = steps;
        Name = "Way";
        Picture = "ui/box-40";
        Color = "#d3ecab";
        Size = (PanelWidth, PanelHeight);
        AddScenery();
        foreach (var line in (Line[])[shadow, surface, passedPart]) Add(line);
        stops = [.. steps.Select((step, i) => Add(new RaceStop(step, GetSide(i), isLast: i == steps.Count - 1)))];
        foreach (var (stop, step) in stops.Zip(steps)) stop.Show(isWon(step));
        Add(plate);
        winCountTag = Add(new Panel("Wins") { Picture = "ui/pill", Color = Theme.Ink, Children = [winCountLabel] });
        Add(playerPicture);

        nextIndex = FindFirstOpenStep();
        corners = CreateCorners();
        if (nextIndex < stops.Length) stops[nextIndex].Alpha = 0;
        else plate.Alpha = 0;
        UpdatePlate();
    }

    public IReadOnlyList<ActivityItemGearData> Steps { get; }

    /// <param name="progress">How many steps the player has passed, plus the share of the distance to the next one.</param>
    public void ShowProgress(float progress)
    {
        this.progress = progress;
        if (progress >= Steps.Count) winCountLabel.Text = LanguageManager.Get("Common_Text_Max");
        else
        {
            var step = (int)progress;
            var previousWins = step == 0 ? 0 : Steps[step - 1].TargetCount;
            winCountLabel.Text = FormatWins((int)MathF.Round(float.Lerp(previousWins, Steps[step].TargetCount, progress - step)));
        }
        var (facePosition, tagOffset) = GetPlayerPosition();
        UpdateTrack(facePosition, tagOffset);
    }

    /// <summary>Shows that the player has reached the step on the golden plate.</summary>
    public void ShowStepReached(ActivityItemGearData step)
    {
        for (var i = 0; i < stops.Length; i++)
            if (Steps[i] == step) stops[i].Show(isWon: true);
        plate.Add(new CheckMark(72) { Position = (296, 62) }).PunchScale((0.4f, 0.4f), CheerDuration, 2);
        playerPicture.PunchScale((0.2f, 0.2f), CheerDuration, 3);
        plate.FindDeep<Particles>()?.Burst(24);
        Sound.Instance?.Play(Sound.Others.Getmedal, 1);
    }

    /// <summary>If the step on the golden plate is won, moves the plate to the next step.</summary>
    public IEnumerator<Wait> MoveToNextStep()
    {
        if (FindFirstOpenStep() == nextIndex) yield break;
        var previousIndex = nextIndex;
        var oldCorners = corners;
        var oldFacePosition = playerPicture.Position;
        var oldTagOffset = winCountTag.Position - playerPicture.Position;
        nextIndex = FindFirstOpenStep();
        var newCorners = CreateCorners();
        stops[previousIndex].FadeTo(1, MoveDuration / 2).Delay(MoveDuration / 2);
        if (nextIndex < stops.Length) stops[nextIndex].FadeTo(0, MoveDuration / 2);
        UpdatePlate();
        yield return Wait.For(this.TweenValue(0, 1, MoveDuration, share =>
        {
            corners = [.. oldCorners.Zip(newCorners, (from, to) => Vec2.Lerp(from, to, share))];
            var (facePosition, tagOffset) = GetPlayerPosition();
            UpdateTrack(Vec2.Lerp(oldFacePosition, facePosition, share), Vec2.Lerp(oldTagOffset, tagOffset, share));
        }).Ease(Ease.CubicInOut));
    }

    private void AddScenery()
    {
        foreach (var (i, position) in FlowerPositions.Index())
            Add(new Panel { Picture = "ui/dot", Color = i % 2 == 0 ? Color.White : "#ff9ebb", Size = (10, 10), Position = position });
        foreach (var (picture, position, height) in SceneryItems)
            scenery.Add(Add(new Panel { Picture = picture, Size = picture.Size * (height / picture.Size.Y), Position = position + (0, height * 0.44f) }));
    }

    /// <summary>Returns the index of the first step that isn't won, or the number of steps if all are.</summary>
    private int FindFirstOpenStep()
    {
        var index = Array.FindIndex(stops, static stop => !stop.IsWon);
        return index >= 0 ? index : stops.Length;
    }

    /// <summary>Shows the next step's wins and rewards on the golden plate. If there is no next step, the plate fades out.</summary>
    private void UpdatePlate()
    {
        plate.DestroyChildrenNow();
        if (nextIndex == stops.Length)
        {
            plate.FadeTo(0, MoveDuration / 2);
            return;
        }
        var nextStep = Steps[nextIndex];
        var prizes = nextStep.Gift.Prizes.ToList();
        var scale = prizes.Count > 1 ? 0.6f : 1;
        plate.Add(new Label { Text = FormatWins(nextStep.TargetCount), TextSize = 66, MinTextSize = 40, Size = (270, 90), Color = PlateTextColor, X = -164 });
        plate.Add(new Particles
        {
            Picture = "ui/spark", Size = (230, 130), X = 126, Rate = 3, Lifetime = (0.6f, 1.3f), Speed = 0, ParticleSize = (14, 34),
            ColorsOverLifetime = [Color.Clear, Color.White, Color.Clear],
        });
        var row = plate.Add(new Row { FitWidth = true, FitHeight = true, Spacing = 12 * scale, X = 154 });
        foreach (var prize in prizes)
        {
            row.Add(new Panel { Picture = prize.Icon, Size = Vec2.One * 124 * scale });
            row.Add(new Label { Text = prize.ShortText, TextSize = 64 * scale, Color = PlateTextColor });
        }
        row.Scale = Vec2.One * 0.6f;
        row.ScaleTo(1, MoveDuration).Ease(Ease.BackOut);
    }

    private static string FormatWins(int count) => count == 1 ? "1 win" : $"{count} wins";

    /// <summary>Returns the side on which a step is: -1 for left, 1 for right. The sides alternate.</summary>
    private static int GetSide(int step) => step % 2 == 0 ? -1 : 1;

    /// <summary>Returns the <see cref="corners"/> of the track with the plate at <see cref="nextIndex"/>.</summary>
    private Vec2[] CreateCorners()
    {
        var result = new Vec2[2 * stops.Length + 2];
        var hasPlate = nextIndex < stops.Length;
        var plateSpace = hasPlate ? SpaceBelowPlate + SpaceAbovePlate : 0;
        var stepHeight = (PanelHeight - BottomMargin - TopMargin - plateSpace) / Math.Max(stops.Length - 1, 1);
        var y = BottomMargin - PanelHeight / 2;
        result[0] = (-140 * GetSide(0), y);
        for (var i = 0; i < stops.Length; i++)
        {
            if (i == nextIndex)
            {
                y += SpaceBelowPlate;
                // The track reaches the lower edge of the plate, and continues from behind the plate.
                result[2 * i + 1] = (GetSide(i) * 170, y - 66);
                result[2 * i + 2] = (0, y + 40);
                result[^1] = (0, y);
                y += stepHeight + SpaceAbovePlate;
                continue;
            }
            var isBeforePlate = hasPlate && i == nextIndex - 1;
            var x = GetSide(i) * (isBeforePlate ? LastStepDistanceX : StepDistanceX);
            result[2 * i + 1] = (x, y);
            result[2 * i + 2] = (x, y);
            if (!hasPlate) result[^1] = (0, y);
            y += stepHeight;
        }
        // Once the first step is won, the track begins at that step.
        if (nextIndex > 0) result[0] = result[1];
        return result;
    }

    /// <summary>Returns the position of the player's picture, and the offset from the picture to the number of wins.</summary>
    private (Vec2 Face, Vec2 TagOffset) GetPlayerPosition()
    {
        var tagDistance = winCountLabel.TextExtent.X / 2 + 60;
        if (nextIndex == stops.Length) return (corners[^2], (-GetSide(nextIndex - 1) * tagDistance, 0));
        var start = corners[2 * nextIndex];
        // Low enough that the player's picture doesn't cover the text on the plate.
        var end = corners[2 * nextIndex + 1] - (0, 26);
        // Keeps the player's picture beside the last reached step, not on top of it.
        if (nextIndex > 0) start = Vec2.Lerp(start, end, 80 / Vec2.Distance(start, end));
        var share = Math.Clamp(progress - nextIndex, 0, 1);
        var side = GetSide(nextIndex);
        return (Vec2.Lerp(start, end, share), Vec2.Lerp((side * tagDistance, -30), (side * 30, -68), share));
    }

    /// <summary>Moves everything on the track to its position between the <see cref="corners"/>.</summary>
    private void UpdateTrack(Vec2 facePosition, Vec2 tagOffset)
    {
        for (var i = 0; i < stops.Length; i++) stops[i].Position = corners[2 * i + 1];
        plate.Position = corners[^1];
        foreach (var line in (Line[])[shadow, surface, passedPart]) line.Points.Clear();
        surface.Points.AddRange(corners.AsSpan()[..^1]);
        shadow.Points.AddRange(surface.Points);
        passedPart.Points.AddRange(corners.AsSpan(0, Math.Min(2 * nextIndex + 1, corners.Length - 1)));
        passedPart.Points.Add(facePosition);
        playerPicture.Position = facePosition;
        winCountTag.Size = (winCountLabel.TextExtent.X + 72, 50);
        winCountTag.Position = facePosition + tagOffset;
        winCountLabel.X = Math.Clamp(tagOffset.X / 8, -12, 12);
        // Scenery that the plate would partly cover fades out.
        foreach (var item in scenery)
        {
            var distanceToPlate = Math.Abs(item.Y - plate.Y) - (PlateHeight + item.Height) / 2;
            item.Alpha = plate.Alpha == 0 ? 1 : Math.Clamp(distanceToPlate / 20 + 1, 0, 1);
        }
    }
}

/// <summary>A step of the race: a disc with its number of wins, and the rewards beside it.</summary>
/// <param name="side">-1 to show the rewards on the left, 1 for the right.</param>
public sealed class RaceStop(ActivityItemGearData step, int side, bool isLast) : Node($"Step {step.TargetCount}")
{
    public bool IsWon { get; private set; }

    public void Show(bool isWon)
    {
        IsWon = isWon;
        DestroyChildrenNow();
        if (isLast) Add(new Panel { Picture = "ui/icon-flag", Size = (46, 46), Position = isWon ? (50, 40) : (10, 42) });
        var gifts = Add(new Row
        {
            Picture = "ui/box-20", Color = Theme.Cream.Fade(0.8f), Height = 48, FitWidth = true, Padding = (isWon ? 6 : 18, 0, 14, 0),
            Spacing = 7, Pivot = (side < 0 ? 1 : 0, 0.5f), X = side * 48,
        });
        if (isWon) gifts.Add(new CheckMark(38));
        foreach (var prize in step.Gift.Prizes)
        {
            gifts.Add(new Panel { Picture = prize.Icon, Size = (38, 38), Alpha = isWon ? 0.55f : 1 });
            gifts.Add(new Label { Text = prize.ShortText, TextSize = 27, Color = Theme.Ink, Alpha = isWon ? 0.55f : 1 });
        }
        Add(CreateDisc());
    }

    private Panel CreateDisc()
    {
        if (IsWon) return new() { Picture = "ui/node-current", Size = (84, 84), Children = [new Caption($"{step.TargetCount}", 34, Theme.Gold) { Y = 2 }] };
        return new() { Picture = "ui/disc-white", Size = (72, 72), Children = [new Label { Text = $"{step.TargetCount}", TextSize = 27, Color = Theme.Ink }] };
    }
}
