using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The hive at the edge of the screen. It comes in with a number of bees, lets them out and goes.</summary>
public sealed class BeeMgr : Component
{
    private const float SlideWay = -320, SlideTime = 0.5f, Stay = 1;

    private static readonly PerStage<Action?> _showBee = new();
    private static readonly PerStage<bool> _isReward = new();

    /// <summary>That of the open play scene.</summary>
    public static BeeMgr? inst => SceneComponents.Find<BeeMgr>();
    /// <summary>What the watched video brings; set by the board that offered it.</summary>
    public static Action? showBee { get => _showBee.Value; set => _showBee.Value = value; }
    /// <summary>Whether the last video for bees was watched to its end.</summary>
    public static bool isReward { get => _isReward.Value; set => _isReward.Value = value; }

    /// <summary>From where they fly.</summary>
    public required Node beeImg { get; init; }
    public required Label countText { get; init; }
    /// <summary>Carries the bees.</summary>
    public required Node BeeLayer { get; init; }

    /// <summary>The air over the board, with the hive at its edge.</summary>
    /// <param name="place">Where nothing is that bees are needed for.</param>
    public static Node Create(Anchor place, float height)
    {
        var bee = new Panel("Bee") { Picture = "ui/icon-honey", Size = (96, 96), X = -44 };
        var count = new Label("Count") { TextSize = Theme.Title, Color = Theme.Gold.Dark, X = 50 };
        var air = new Node("Bees") { Anchor = Fill };
        air.Add(new Panel("Hive")
        {
            Picture = "ui/tooltip", Size = (230, 130), Anchor = place, Position = (190, height), Active = false, Children = [bee, count],
        });
        var hive = new BeeMgr { beeImg = bee, countText = count, BeeLayer = air };
        air.AddComponent(hive);
        return air;
    }

    /// <summary>Comes in, lets the bees out, and goes.</summary>
    public void SlideInOut(int count, Action? appearCallback, Action? disappearCallback) => StartCoroutine(Visit(count, appearCallback, disappearCallback));

    /// <summary>Counts down to none.</summary>
    public void PlayCountAni(int deltaCount) => countText.TweenValue(deltaCount, 0, 0.5f, value => countText.SetNumber((int)MathF.Ceiling(value)));

    public static Node CreateBee()
    {
        var bee = new Panel("FlyingBee") { Picture = "ui/icon-bee", Size = (84, 84) };
        bee.Add<Animator>().Add("hint", () => new Sequence(bee)
            .Append(bee.RotateTo(-18, 0.12f)).Append(bee.RotateTo(18, 0.16f)).Append(bee.RotateTo(-12, 0.16f)).Append(bee.RotateTo(0, 0.12f)));
        return bee;
    }

    /// <summary>A bee that sets off from the hive. It is given back to its pool.</summary>
    public Node ReleaseBee()
    {
        var bee = ObjectPool.instance.BeeFlyPool.Allocate();
        BeeLayer.Add(bee);
        bee.WorldPosition = beeImg.WorldPosition;
        bee.Active = true;
        return bee;
    }

    private IEnumerator<Wait> Visit(int count, Action? appear, Action? gone)
    {
        var hive = beeImg.Parent!;
        var home = hive.X;
        countText.SetNumber(count);
        // In a wide window its way begins in sight.
        (hive.Active, hive.Alpha) = (true, 0);
        hive.FadeTo(1, SlideTime / 2);
        yield return Wait.For(hive.MoveTo((home + SlideWay, hive.Y), SlideTime).Ease(Ease.BackOut));
        appear?.Invoke();
        PlayCountAni(count);
        yield return Wait.Seconds(Stay);
        hive.FadeTo(0, SlideTime).Ease(Ease.QuadIn);
        yield return Wait.For(hive.MoveTo((home, hive.Y), SlideTime).Ease(Ease.QuadIn));
        hive.Active = false;
        gone?.Invoke();
    }
}
