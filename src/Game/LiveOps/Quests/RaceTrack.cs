namespace Quillet.Game;

/// <summary>
/// The track of the level race, an activity that rewards won levels. The player's picture moves along the track to the next reward, which is on a large
/// golden plate.
/// </summary>
public sealed class RaceTrack : Panel
{
    /// <summary>How many seconds the animation takes when the player reaches a reward.</summary>
    public const float CheerDuration = 0.6f;

    /// <summary>How many seconds the golden plate takes to move on when the player has reached the reward that it shows.</summary>
    public const float MoveDuration = 0.7f;

    private readonly RaceStop[] stops;
    private readonly RaceScenery scenery;
    private readonly Line shadow = new() { Thickness = 38, Color = "#b4d688", Y = -5 };
    private readonly Line surface = new() { Thickness = 38, Color = Theme.Cream };
    private readonly Line passedPart = new() { Thickness = 24, Color = "#ffb52e" };
    private readonly RacePlate plate = new();
    private readonly Label winCountLabel = new() { TextSize = 29 };

    /// <summary>The dark background behind the number of won levels.</summary>
    private readonly Panel winCountTag;

    private readonly Photo playerPicture = new(96) { PictureName = Data.FireBaseData.Appearance.Picture };

    /// <summary>The corners of the track, see <see cref="RaceCourse.CreateCorners"/>.</summary>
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
        Size = (RaceCourse.Width, RaceCourse.Height);
        scenery = new(this);
        foreach (var line in (Line[])[shadow, surface, passedPart]) Add(line);
        stops = [.. steps.Select((step, i) => Add(new RaceStop(step, RaceCourse.GetSide(i), isLast: i == steps.Count - 1)))];
        foreach (var (stop, step) in stops.Zip(steps)) stop.Show(isWon(step));
        Add(plate);
        winCountTag = Add(new Panel("Wins") { Picture = "ui/pill", Color = Theme.Ink, Children = [winCountLabel] });
        Add(playerPicture);

        nextIndex = FindFirstOpenStep();
        corners = RaceCourse.CreateCorners(stops.Length, nextIndex);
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
            var wins = float.Lerp(previousWins, Steps[step].TargetCount, progress - step);
            winCountLabel.Text = RacePlate.FormatWins((int)MathF.Round(wins));
        }
        var (facePosition, tagOffset) = GetPlayerPosition();
        UpdateTrack(facePosition, tagOffset);
    }

    /// <summary>Shows that the player has reached the reward on the golden plate.</summary>
    public void ShowStepReached(ActivityItemGearData step)
    {
        for (var i = 0; i < stops.Length; i++)
            if (Steps[i] == step) stops[i].Show(isWon: true);
        plate.Celebrate();
        playerPicture.PunchScale((0.2f, 0.2f), CheerDuration, 3);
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
        var newCorners = RaceCourse.CreateCorners(stops.Length, nextIndex);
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

    /// <summary>Returns the index of the first step that the player hasn't completed. If all are completed, returns the number of steps.</summary>
    private int FindFirstOpenStep()
    {
        var index = Array.FindIndex(stops, static stop => !stop.IsWon);
        return index >= 0 ? index : stops.Length;
    }

    private void UpdatePlate()
    {
        if (nextIndex < stops.Length) plate.ShowReward(Steps[nextIndex]);
        else plate.FadeOut();
    }

    /// <summary>Returns where to show the player's picture, and how far from it to show the number of won levels.</summary>
    private (Vec2 Face, Vec2 TagOffset) GetPlayerPosition()
    {
        var tagDistance = winCountLabel.TextExtent.X / 2 + 60;
        if (nextIndex == stops.Length) return (corners[^2], (-RaceCourse.GetSide(nextIndex - 1) * tagDistance, 0));
        var start = corners[2 * nextIndex];
        // The player's picture stops a little below the golden plate, so that it doesn't cover the text there.
        var end = corners[2 * nextIndex + 1] - (0, 26);
        // The player's picture starts beside the last completed step, so that it doesn't cover the step.
        if (nextIndex > 0) start = Vec2.Lerp(start, end, 80 / Vec2.Distance(start, end));
        var share = Math.Clamp(progress - nextIndex, 0, 1);
        var side = RaceCourse.GetSide(nextIndex);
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
        scenery.FadeNear(plate);
    }
}
