namespace Quillet.Game;

/// <summary>A page on the map of the gardens. It shows the levels on a winding path, a gift box after every third level, and a butterfly.</summary>
public sealed class ButterflySubworld : Node
{
    private const int LevelsPerBox = ButterflyGiftBox.LevelsPerBox;
    private const float FlightDuration = 1.5f, ArrivalDuration = 1.8f, ButterflySize = 84;

    /// <summary>The butterfly sits beside a level's button. This is its position relative to the button.</summary>
    private static readonly Vec2 ButterflyOffset = (46, 50);

    /// <summary>The last gift box stands beside the door of the garden's house. This is its distance from its place on the path.</summary>
    private static readonly Vec2 LastBoxOffset = (66, -6);

    private readonly List<ButterFlyMapLevelBtn> levelButtons = [];
    private readonly List<ButterflyGiftBox> giftBoxes = [];

    /// <summary>For each level and each gift box, the index of its place among the points of the path.</summary>
    private readonly List<int> levelPoints = [], giftPoints = [];

    private readonly GardenPath path;
    private readonly GardenGround ground;
    private readonly Node content;
    private readonly ButterFly butterfly = ButterFly.Create();

    public ButterflySubworld(int index, ButterflySubworldData garden, Action<int> onLevelClick, Action<ButterflyGiftBox> onBoxClick)
    {
        Name = $"Garden {index + 1}";
        GardenIndex = index;
        path = new(garden.levelCount + garden.levelCount / LevelsPerBox);
        ground = new(index, path);
        content = Add(new Node("Meadow") { Children = [ground], Components = [new ScaleToFit()] });
        for (var i = 0; i < garden.levelCount; i++)
        {
            AddLevel(i, onLevelClick);
            var passedLevels = i + 1;
            var isLastLevel = passedLevels == garden.levelCount;
            if (passedLevels % LevelsPerBox == 0) AddGiftBox(i / LevelsPerBox, isAtHouse: isLastLevel, onBoxClick);
        }
        content.Add(butterfly.Node);
        Refresh(NewestLevel);
    }

    public int GardenIndex { get; }

    /// <summary>The index of the next level to win. If all levels are won, this is the number of levels.</summary>
    public int NewestLevel => Level.GetButterflyUnlockLevel(GardenIndex);

    public bool IsDone => NewestLevel >= levelButtons.Count;

    /// <summary>The first gift box that is earned but not opened yet; null if there is none.</summary>
    public ButterflyGiftBox? NextGift => giftBoxes.Find(static box => box is { IsOpen: false, IsEarned: true });

    private static LevelData Level => Data.LevelData;

    /// <summary>Shows the garden as it was before the last win, so that the progress can be animated.</summary>
    public void ShowBeforeLastWin() => Refresh(Math.Max(NewestLevel - 1, 0));

    /// <summary>If the player comes from the main map, the butterfly flies in from the side. After a level, it is already there.</summary>
    public IEnumerator<Wait> PlayArrival(bool isFromMainMap)
    {
        if (!isFromMainMap || IsDone) yield break;
        var end = butterfly.Node.WorldPosition;
        butterfly.Node.LocalPosition = (-700, -200);
        butterfly.Node.Scale = Vec2.One * 2;
        yield return Wait.For(butterfly.FlyTo(end, ArrivalDuration, ButterflySize));
    }

    /// <summary>Lets the butterfly fly to a gift box. The flowers along the path open during the flight.</summary>
    public IEnumerator<Wait> FlyTo(ButterflyGiftBox box)
    {
        ground.AnimateProgress(giftPoints[giftBoxes.IndexOf(box)], FlightDuration);
        yield return Wait.For(butterfly.FlyTo(box.ToWorld((0, 60)), FlightDuration, ButterflySize));
    }

    /// <summary>Lets the butterfly fly to the next level. The level is unlocked when the butterfly lands.</summary>
    /// <param name="shouldHighlight">Whether to animate the level's button, because the level will be offered next.</param>
    public IEnumerator<Wait> FlyToNewestLevel(bool shouldHighlight)
    {
        ground.AnimateProgress(GetProgress(NewestLevel), FlightDuration);
        if (IsDone)
        {
            ShowLevels(NewestLevel);
            yield break;
        }
        var button = levelButtons[NewestLevel];
        var end = button.ToWorld(ButterflyOffset);
        if ((end - butterfly.Node.WorldPosition).Length > 1)
        {
            yield return Wait.For(butterfly.FlyTo(end, FlightDuration, ButterflySize));
            Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
        }
        ShowLevels(NewestLevel);
        if (!shouldHighlight) yield break;
        button.PunchScale((0.25f, 0.25f), 0.5f, 3);
        yield return Wait.Seconds(0.7f);
    }

    private void Refresh(int newestLevel)
    {
        ShowLevels(newestLevel);
        ground.SetProgress(GetProgress(newestLevel));
        butterfly.SitOn(content, ButterflySize);
        var button = levelButtons[Math.Clamp(newestLevel, 0, levelButtons.Count - 1)];
        butterfly.Node.LocalPosition = button.LocalPosition + ButterflyOffset * button.Scale;
    }

    private void ShowLevels(int newestLevel)
    {
        foreach (var button in levelButtons) button.Show(newestLevel);
        ground.ShowButterflies(newestLevel);
    }

    /// <summary>Returns how far the player has come on the path, as an index of its points. If all levels are won, this is the end of the path.</summary>
    private int GetProgress(int newestLevel) => newestLevel < levelPoints.Count ? levelPoints[newestLevel] : path.Points.Count;

    private void AddLevel(int index, Action<int> onClick)
    {
        var button = new ButterFlyMapLevelBtn(index, () => onClick(index));
        levelButtons.Add(AddAtNextStop(button, levelPoints));
    }

    private void AddGiftBox(int index, bool isAtHouse, Action<ButterflyGiftBox> onClick)
    {
        var box = new ButterflyGiftBox(GardenIndex, index);
        box.Click = () => onClick(box);
        giftBoxes.Add(AddAtNextStop(box, giftPoints));
        if (isAtHouse) box.Position += LastBoxOffset * (GardenGround.GetScaleX(GardenIndex), 1);
    }

    /// <summary>Adds a button at the next free place on the path.</summary>
    /// <param name="points">The list to which the index of the path's point is added.</param>
    private T AddAtNextStop<T>(T button, List<int> points) where T : Node
    {
        var point = path.StopIndices[levelPoints.Count + giftPoints.Count];
        points.Add(point);
        var position = path.Points[point];
        button.Position = position * (GardenGround.GetScaleX(GardenIndex), 1);
        button.Scale = Vec2.One * GardenPath.GetScale(position.Y);
        return content.Add(button);
    }
}
