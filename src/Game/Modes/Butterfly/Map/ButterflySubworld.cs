namespace Quillet.Game;

/// <summary>A garden on the map: its levels on a winding path, a gift after every third, and the butterfly that shows the newest one.</summary>
public sealed class ButterflySubworld : Node
{
    private const int InARow = 3;
    private const float Step = 158, Rise = 236, FlightTime = 1.5f, ArrivalTime = 1.8f, Perch = 84;

    private static readonly Vec2 Beside = (52, 54);

    private readonly List<ButterFlyMapLevelBtn> buttons = [];
    private readonly List<ButterflyGiftBox> giftBoxs = [];
    private readonly Node meadow;
    private readonly ButterFly butterFly = ButterFly.Make();

    public ButterflySubworld(int index, ButterflySubworldData garden, Action<int> onLevel, Action<ButterflyGiftBox> onBox)
    {
        Name = $"Garden {index + 1}";
        Index = index;
        var path = new Line("Path") { Thickness = 12, Dash = 4, Gap = 26, Color = "#ffffffb0" };
        meadow = Add(new Node("Meadow") { Children = [path], Components = [new Fits()] });
        var rows = (garden.levelCount + InARow - 1) / InARow;
        for (var i = 0; i < garden.levelCount; i++)
        {
            var level = i;
            buttons.Add(meadow.Add(new ButterFlyMapLevelBtn(i, () => onLevel(level)) { Position = Place(i / InARow, i % InARow, rows) }));
            path.Points.Add(buttons[i].Position);
            if (i % InARow != InARow - 1) continue;
            var box = new ButterflyGiftBox(index, i / InARow, isLast: i == garden.levelCount - 1) { Position = Place(i / InARow, InARow, rows) };
            box.Click = () => onBox(box);
            giftBoxs.Add(meadow.Add(box));
            path.Points.Add(box.Position);
        }
        meadow.Add(butterFly.Node);
        Refresh();
    }

    public new int Index { get; }
    /// <summary>The level that is to be won, from 0; one too many when all are.</summary>
    public int Newest => Level.GetButterflyUnlockLevel(Index);
    public bool IsDone => Newest >= buttons.Count;
    /// <summary>A box that is earned and still closed.</summary>
    public ButterflyGiftBox? NextGift => giftBoxs.Find(static box => box is { IsOpen: false, IsEarned: true });

    private static LevelData Level => Data.LevelData;

    /// <summary>The butterfly waits at the level that was won, or comes in from the side.</summary>
    public IEnumerator<Wait> Welcome(bool won, bool enters)
    {
        var at = Math.Clamp(won ? Newest - 1 : Newest, 0, buttons.Count - 1);
        Sit(at);
        if (!enters || IsDone) yield break;
        var end = butterFly.Node.WorldPosition;
        butterFly.Node.LocalPosition = (-700, -200);
        butterFly.Node.Scale = Vec2.One * 2;
        yield return Wait.For(butterFly.FlyTo(end, ArrivalTime, Perch));
    }

    public IEnumerator<Wait> FlyTo(ButterflyGiftBox box)
    {
        yield return Wait.For(butterFly.FlyTo(box.ToWorld((0, 60)), FlightTime, Perch));
    }

    /// <summary>The level opens as the butterfly lands on it.</summary>
    public IEnumerator<Wait> FlyToNewest(bool opens)
    {
        if (IsDone) yield break;
        var button = buttons[Newest];
        var end = button.ToWorld(Beside);
        if ((end - butterFly.Node.WorldPosition).Length > 1)
        {
            yield return Wait.For(butterFly.FlyTo(end, FlightTime, Perch));
            Sound.instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
        }
        if (!opens) yield break;
        button.PunchScale((0.25f, 0.25f), 0.5f, 3);
        yield return Wait.Seconds(0.7f);
    }

    private void Refresh()
    {
        foreach (var button in buttons) button.Show(Newest);
        Sit(Math.Clamp(Newest, 0, buttons.Count - 1));
    }

    private void Sit(int level)
    {
        butterFly.Sit(meadow, Perch);
        butterFly.Node.LocalPosition = buttons[level].LocalPosition + Beside;
    }

    /// <summary>From the lower left to the upper end, to and fro.</summary>
    private static Vec2 Place(int row, int column, int rows)
    {
        var x = (column - InARow / 2f) * Step;
        var wave = MathF.Sin(column * 1.9f + row) * 26;
        return (row % 2 == 0 ? x : -x, (row - (rows - 1) / 2f) * Rise + wave);
    }

    /// <summary>Small windows show a small garden.</summary>
    private sealed class Fits : Component
    {
        protected override void OnStep()
        {
            var room = Node.Parent!.RealSize;
            Node.Scale = Vec2.One * Math.Min(1.3f, Math.Min(room.X / 640, room.Y / 800));
        }
    }
}
