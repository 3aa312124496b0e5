using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The gift at the end of a sub-world. It lies beyond the end of the progress bar, so that it doesn't cover the missing part.</summary>
public sealed class WinGift
{
    private const float ShakeDuration = 0.35f;

    private readonly Panel box = new("GiftBox")
    {
        Picture = "ui/icon-gift", Size = (96, 96), Anchor = Right, Position = (34, 4),
    };

    /// <summary>The coins that were in the gift.</summary>
    public Node Coins { get; } = new("SubworldCoin")
    {
        Anchor = Right, Position = (24, 12),
        Children = [
            CreateLight(),
            CreateCoin((-22, 10)), CreateCoin((22, 10)), CreateCoin((0, -12)),
            new Caption($"+{Const.SUBLEVEL_REWARD}", Theme.Heading, Theme.Gold),
        ],
    };

    public void AddTo(Node progressBar)
    {
        progressBar.Add(box);
        progressBar.Add(Coins);
    }

    /// <summary>Closes the gift again for the next win.</summary>
    public void Reset(bool isVisible)
    {
        box.Active = isVisible;
        box.Scale = Vec2.One;
        box.Rotation = 0;
        box.Alpha = 1;
        Coins.Active = false;
    }

    /// <summary>Animates the gift: it grows and shakes, then the coins that were in it replace it.</summary>
    public Sequence Open(Action onOpened) => new Sequence(box)
        .Insert(0, box.ScaleTo(1.4f, 0.3f).Ease(Ease.BackOut))
        .Insert(0, box.PunchRotation(14, ShakeDuration, swings: 4))
        .Insert(ShakeDuration, () =>
        {
            box.Active = false;
            Coins.Active = true;
            Coins.Scale = (0.4f, 0.4f);
            onOpened();
        })
        .Insert(ShakeDuration, Coins.ScaleTo(1, 0.25f).Ease(Ease.BackOut));

    /// <summary>Creates the light behind the coins.</summary>
    private static Panel CreateLight() => new("OpenBoxEffect")
    {
        Picture = "ui/glow", Color = "#ffe9a0", Size = (200, 200),
        Children = [new Panel { Picture = "ui/rays", Color = "#ffc94d90", Size = (190, 190), Components = [new Rotate()] }],
    };

    private static Panel CreateCoin(Vec2 position) => new()
    {
        Picture = "ui/icon-coin", Size = (52, 52), Position = position,
    };
}
