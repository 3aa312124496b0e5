namespace Quillet.Game;

/// <summary>A garden on the map: its levels on a winding path, a gift after every third, and the butterfly that shows the newest one.</summary>
public sealed class ButterflySubworld : Node
{
    private const int InARow = 3;
    private const float FlightTime = 1.5f, ArrivalTime = 1.8f, Perch = 84;

    private static readonly Vec2 Beside = (46, 50);
    /// <summary>The last gift stands beside the door of the house.</summary>
    private static readonly Vec2 AtTheDoor = (66, -6);

    private readonly List<ButterFlyMapLevelBtn> buttons = [];
    private readonly List<ButterflyGiftBox> giftBoxs = [];
    /// <summary>The stops of the path, by level and by gift.</summary>
    private readonly List<int> levelStops = [], giftStops = [];
    private readonly GardenPath path;
    private readonly GardenGround ground;
    private readonly Node meadow;
    private readonly ButterFly butterFly = ButterFly.Create();

    public ButterflySubworld(int index, ButterflySubworldData garden, Action<int> onLevel, Action<ButterflyGiftBox> onBox)
    {
        Name = $"Garden {index + 1}";
        Index = index;
        path = new(garden.levelCount + garden.levelCount / InARow);
        ground = new(index, path);
        meadow = Add(new Node("Meadow") { Children = [ground], Components = [new ScaleToFit()] });
        for (var i = 0; i < garden.levelCount; i++)
        {
            var level = i;
            buttons.Add(Put(new ButterFlyMapLevelBtn(i, () => onLevel(level)), levelStops));
            if (i % InARow != InARow - 1) continue;
            var box = new ButterflyGiftBox(index, i / InARow);
            box.Click = () => onBox(box);
            giftBoxs.Add(Put(box, giftStops));
            if (i == garden.levelCount - 1) box.Position += AtTheDoor * (GardenGround.GetScaleX(index), 1);
        }
        meadow.Add(butterFly.Node);
        Refresh(NewestLevel);
    }

    public new int Index { get; }
    /// <summary>The level that is to be won, from 0; one too many when all are.</summary>
    public int NewestLevel => Level.GetButterflyUnlockLevel(Index);
    public bool IsDone => NewestLevel >= buttons.Count;
    /// <summary>A box that is earned and still closed.</summary>
    public ButterflyGiftBox? NextGift => giftBoxs.Find(static box => box is { IsOpen: false, IsEarned: true });

    private static LevelData Level => Data.LevelData;

    /// <summary>Shows it as it was before the last win, until the butterfly has flown on.</summary>
    public void ShowBeforeLastWin() => Refresh(Math.Max(NewestLevel - 1, 0));

    /// <summary>The butterfly waits at the level that was won, or comes in from the side.</summary>
    public IEnumerator<Wait> PlayArrival(bool enters)
    {
        if (!enters || IsDone) yield break;
        var end = butterFly.Node.WorldPosition;
        butterFly.Node.LocalPosition = (-700, -200);
        butterFly.Node.Scale = Vec2.One * 2;
        yield return Wait.For(butterFly.FlyTo(end, ArrivalTime, Perch));
    }

    /// <summary>Flowers open below its flight.</summary>
    public IEnumerator<Wait> FlyTo(ButterflyGiftBox box)
    {
        ground.AnimateProgress(path.StopIndices[giftStops[giftBoxs.IndexOf(box)]], FlightTime);
        yield return Wait.For(butterFly.FlyTo(box.ToWorld((0, 60)), FlightTime, Perch));
    }

    /// <summary>The level opens as the butterfly lands on it.</summary>
    public IEnumerator<Wait> FlyToNewest(bool opens)
    {
        ground.AnimateProgress(Reach(NewestLevel), FlightTime);
        if (IsDone)
        {
            Show(NewestLevel);
            yield break;
        }
        var button = buttons[NewestLevel];
        var end = button.ToWorld(Beside);
        if ((end - butterFly.Node.WorldPosition).Length > 1)
        {
            yield return Wait.For(butterFly.FlyTo(end, FlightTime, Perch));
            Sound.instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
        }
        Show(NewestLevel);
        if (!opens) yield break;
        button.PunchScale((0.25f, 0.25f), 0.5f, 3);
        yield return Wait.Seconds(0.7f);
    }

    private void Refresh(int newest)
    {
        Show(newest);
        ground.SetProgress(Reach(newest));
        butterFly.SitOn(meadow, Perch);
        var perch = buttons[Math.Clamp(newest, 0, buttons.Count - 1)];
        butterFly.Node.LocalPosition = perch.LocalPosition + Beside * perch.Scale;
    }

    private void Show(int newest)
    {
        foreach (var button in buttons) button.Show(newest);
        ground.ShowButterflies(newest);
    }

    /// <summary>The point of the path that one has reached with this newest level; after the last one, the door.</summary>
    private int Reach(int newest) => newest < buttons.Count ? path.StopIndices[levelStops[newest]] : path.Points.Count;

    /// <summary>At the next stop of the path.</summary>
    private T Put<T>(T button, List<int> stops) where T : Node
    {
        var stop = levelStops.Count + giftStops.Count;
        stops.Add(stop);
        var place = path.Points[path.StopIndices[stop]];
        (button.Position, button.Scale) = (place * (GardenGround.GetScaleX(Index), 1), Vec2.One * GardenPath.GetScale(place.Y));
        return meadow.Add(button);
    }
}
