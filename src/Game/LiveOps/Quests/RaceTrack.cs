namespace Quillet.Game;

/// <summary>
/// The track of the level race, an activity that rewards won levels. The player's picture moves along the track to the next reward, which is on a large
/// golden plate.
/// </summary>
public sealed class RaceTrack : Panel
{
    /// <summary>How many seconds the animation takes when the player reaches a reward.</summary>
    public const float CheerDuration = 0.6f;

    private const float PanelWidth = 584, PanelHeight = 684, BottomMargin = 56, TopMargin = 70;

    /// <summary>The additional space on the track below and above the golden plate, which shows the next reward.</summary>
    private const float SpaceBelowPlate = 134, SpaceAbovePlate = 54;

    private const float PlateHeight = 168;

    /// <summary>How many seconds the golden plate takes to move on when the player has reached the reward that it shows.</summary>
    private const float MoveDuration = 0.7f;

    /// <summary>
    /// How far the rewards are from the middle of the track. The last one before the golden plate, which shows the next reward, is further out.
    /// </summary>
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

    /// <summary>The dark background behind the number of won levels.</summary>
    private readonly Panel winCountTag;

    private readonly Photo playerPicture = new(96) { PictureName = Data.FireBaseData.Appearance.Picture };

    /// <summary>
    /// The corners of the track: its beginning, two corners for each step of the race, and the centre of the golden plate.
    /// </summary>
    private Vec2[] corners;

    /// <summary>The index of the step that the golden plate shows. If the player has completed all steps, this is the number of steps.</summary>
    private int nextIndex;

    /// <summary>The number of steps that the player has completed. For example, 2.5 means halfway from the second to the third step.</summary>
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

    /// <param name="progress">The number of steps that the player has completed. For example, 2.5 means halfway from the second to the third step.</param>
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

    /// <summary>Shows that the player has reached the reward on the golden plate.</summary>
    public void ShowStepReached(ActivityItemGearData step)
    {
        for (var i = 0; i < stops.Length; i++)
            if (Steps[i] == step) stops[i].Show(isWon: true);
        plate.Add(new CheckMark(72) { Position = (296, 62) }).PunchScale((0.4f, 0.4f), CheerDuration, 2);
        playerPicture.PunchScale((0.2f, 0.2f), CheerDuration, 3);
        plate.FindDeep<Particles>()?.Burst(24);
        Sound.Instance?.Play(Sound.Others.Getmedal, 1);
    }

    /// <summary>If the player has reached the reward on the golden plate, moves the plate to the next reward.</summary>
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

    /// <summary>Returns the index of the first step that the player hasn't completed. If all are completed, returns the number of steps.</summary>
    private int FindFirstOpenStep()
    {
        var index = Array.FindIndex(stops, static stop => !stop.IsWon);
        return index >= 0 ? index : stops.Length;
    }

    /// <summary>Shows the next reward on the golden plate, and how many wins it takes. If there is no next reward, the plate fades out.</summary>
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

    /// <summary>Returns on which side of the track a step is: -1 for left, 1 for right. The sides alternate.</summary>
    private static int GetSide(int step) => step % 2 == 0 ? -1 : 1;

    /// <summary>Calculates the <see cref="corners"/> of the track, with the golden plate at the step <see cref="nextIndex"/>.</summary>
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
                // The track disappears behind the lower edge of the golden plate, and continues above the plate.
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
        // When the player has completed the first step, the track begins at that step.
        if (nextIndex > 0) result[0] = result[1];
        return result;
    }

    /// <summary>Returns where to show the player's picture, and how far from it to show the number of won levels.</summary>
    private (Vec2 Face, Vec2 TagOffset) GetPlayerPosition()
    {
        var tagDistance = winCountLabel.TextExtent.X / 2 + 60;
        if (nextIndex == stops.Length) return (corners[^2], (-GetSide(nextIndex - 1) * tagDistance, 0));
        var start = corners[2 * nextIndex];
        // The player's picture stops a little below the golden plate, so that it doesn't cover the text there.
        var end = corners[2 * nextIndex + 1] - (0, 26);
        // The player's picture starts beside the last completed step, so that it doesn't cover the step.
        if (nextIndex > 0) start = Vec2.Lerp(start, end, 80 / Vec2.Distance(start, end));
        var share = Math.Clamp(progress - nextIndex, 0, 1);
        var side = GetSide(nextIndex);
        return (Vec2.Lerp(start, end, share), Vec2.Lerp((side * tagDistance, -30), (side * 30, -68), share));
    }

    /// <summary>Moves everything on the track to its present position.</summary>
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
        // Trees and other scenery fade out if the golden plate would cover a part of them.
        foreach (var item in scenery)
        {
            var distanceToPlate = Math.Abs(item.Y - plate.Y) - (PlateHeight + item.Height) / 2;
            item.Alpha = plate.Alpha == 0 ? 1 : Math.Clamp(distanceToPlate / 20 + 1, 0, 1);
        }
    }
}

/// <summary>A step of the level race: a disc with the required number of won levels, and the rewards beside it.</summary>
/// <param name="side">-1 to show the rewards on the left, 1 to show them on the right.</param>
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
