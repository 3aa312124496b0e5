using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The beehive of the hint with bees. It slides in from the side, lets the bees fly off, and slides out again.</summary>
public sealed class BeeMgr : Component
{
    /// <summary>The name of a bee's animation: a little dance.</summary>
    public const string DanceClip = "hint";

    private const float SlideDistance = -320;
    private const float SlideDuration = 0.5f;
    private const float HoldDuration = 1;

    /// <summary>Seconds in which the number of bees on the hive counts down.</summary>
    private const float CountDuration = 0.5f;

    private static readonly PerStage<Action?> ShowBeePerStage = new();
    private static readonly PerStage<bool> IsRewardPerStage = new();

    /// <summary>The hive in the scene that is open.</summary>
    public static BeeMgr? Instance => SceneComponents.Find<BeeMgr>();

    /// <summary>Called after the player has watched the video for bees. Set by the board that has made the offer.</summary>
    public static Action? showBee { get => ShowBeePerStage.Value; set => ShowBeePerStage.Value = value; }

    /// <summary>Whether the player has watched the last video for bees to its end.</summary>
    public static bool isReward { get => IsRewardPerStage.Value; set => IsRewardPerStage.Value = value; }

    /// <summary>The panel that slides in, with the icon of a bee and the number of bees.</summary>
    public required Node Hive { get; init; }

    /// <summary>The place from which the bees fly off.</summary>
    public required Node BeeIcon { get; init; }

    public required Label CountLabel { get; init; }

    /// <summary>The layer for flying bees.</summary>
    public required Node BeeLayer { get; init; }

    /// <summary>Creates the layer for the bees, and the hive, which is hidden beyond the right edge.</summary>
    /// <param name="anchor">The hive's anchor.</param>
    /// <param name="y">The hive's height above its anchor.</param>
    public static Node Create(Anchor anchor, float y)
    {
        var bee = new Panel("Bee") { Picture = "ui/icon-honey", Size = (96, 96), X = -44 };
        var count = new Label("Count") { TextSize = Theme.Title, Color = Theme.Gold.Dark, X = 50 };
        var hive = new Panel("Hive")
        {
            Picture = "ui/tooltip", Size = (230, 130), Anchor = anchor, Position = (190, y), Active = false, Children = [bee, count],
        };
        var layer = new Node("Bees") { Anchor = Fill, Children = [hive] };
        layer.AddComponent(new BeeMgr { Hive = hive, BeeIcon = bee, CountLabel = count, BeeLayer = layer });
        return layer;
    }

    /// <summary>Slides the hive in, and out again after a short time.</summary>
    /// <param name="onAppeared">Called when the hive has arrived and bees can fly off.</param>
    /// <param name="onDisappeared">Called when the hive has slid out again.</param>
    public void SlideInOut(int count, Action? onAppeared, Action? onDisappeared = null) =>
        StartCoroutine(SlideInAndOut(count, onAppeared, onDisappeared));

    public static Node CreateBee()
    {
        var bee = new Panel("FlyingBee") { Picture = "ui/icon-bee", Size = (84, 84) };
        bee.Add<Animator>().Add(DanceClip, () => new Sequence(bee)
            .Append(bee.RotateTo(-18, 0.12f))
            .Append(bee.RotateTo(18, 0.16f))
            .Append(bee.RotateTo(-12, 0.16f))
            .Append(bee.RotateTo(0, 0.12f)));
        return bee;
    }

    /// <summary>Takes a bee from the pool and places it at the hive. The caller must return the bee to the pool.</summary>
    public Node ReleaseBee()
    {
        var bee = ObjectPool.Instance.BeeFlyPool.Allocate();
        BeeLayer.Add(bee);
        bee.WorldPosition = BeeIcon.WorldPosition;
        bee.Active = true;
        return bee;
    }

    private IEnumerator<Wait> SlideInAndOut(int count, Action? onAppeared, Action? onDisappeared)
    {
        var hiddenX = Hive.X;
        CountLabel.SetNumber(count);
        Hive.Active = true;
        // In a wide window, the hive's start position is visible, so the hive also fades in.
        Hive.Alpha = 0;
        Hive.FadeTo(1, SlideDuration / 2);
        yield return Wait.For(Hive.MoveTo((hiddenX + SlideDistance, Hive.Y), SlideDuration).Ease(Ease.BackOut));
        onAppeared?.Invoke();

        CountDown(count);
        yield return Wait.Seconds(HoldDuration);
        Hive.FadeTo(0, SlideDuration).Ease(Ease.QuadIn);
        yield return Wait.For(Hive.MoveTo((hiddenX, Hive.Y), SlideDuration).Ease(Ease.QuadIn));
        Hive.Active = false;
        onDisappeared?.Invoke();
    }

    /// <summary>Counts the number on the hive down to 0.</summary>
    private void CountDown(int startCount) =>
        CountLabel.TweenValue(startCount, 0, CountDuration, value => CountLabel.SetNumber((int)MathF.Ceiling(value)));
}
