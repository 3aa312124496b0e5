/*
 * Shows how many gems of one kind are still needed, and holds that number back while gems are in
 * the air. ExpectGem counts a gem before its flight starts, and OnGemLanded counts it off when the
 * flight ends. The last landing plays the sound, highlights the counter and refreshes the number.
 */
namespace Quillet.Game.Blocks;

/// <summary>The counter for one kind of gem. Its number changes when all gems that fly to it have arrived.</summary>
public sealed class UICollectItem : Node
{
    private readonly GameMode_Journey_CollectProp mode;

    /// <summary>The index of the kind of gem in <see cref="GameMode_Journey_CollectProp.Target"/>.</summary>
    private readonly int index;

    private readonly Panel icon = new("Icon") { Size = (58, 58), X = -28 };
    private readonly Label countLabel = new("Count") { TextSize = 38, Color = Color.White, Size = (60, 50), MinTextSize = 20, X = 30 };
    private readonly Panel completeBadge = new("Complete")
    {
        Picture = "ui/badge-green", Size = (46, 44), X = 30, Active = false,
        Children = [new Panel { Picture = "ui/check", Size = (26, 26), Y = 1 }],
    };
    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.3f, 0.6f), Speed = (80, 260), Drag = 2, Spin = (-200, 200), ParticleSize = (16, 40),
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0], X = -28,
    };

    public UICollectItem(GameMode_Journey_CollectProp mode, int index)
    {
        this.mode = mode;
        this.index = index;
        Name = $"Gem{index + 1}";
        Size = (118, 70);
        icon.Picture = Cell.GetGemSprite(Gem);
        foreach (var part in new Node[] { icon, countLabel, completeBadge, sparks }) Add(part);
        Refresh();
    }

    public CellAnnexe Gem => GameMode_Journey_CollectProp.GetGem(index);

    /// <summary>The number of gems that are flying to this counter.</summary>
    public int FlyingCount { get; private set; }

    public bool IsCollecting => FlyingCount > 0;

    /// <summary>
    /// Must run before FlyToCounter, which takes the delay from FlyingCount - 1: the first gem
    /// starts at 0 s, the third at 0.2 s.
    /// </summary>
    public void ExpectGem() => FlyingCount++;

    public void OnGemLanded()
    {
        FlyingCount--;
        if (FlyingCount > 0) return;
        Sound.Instance?.Play(Sound.Block.GemCollect, 1);
        Highlight();
        Refresh();
    }

    public void Highlight()
    {
        sparks.Burst(12);
        icon.PunchScale((0.35f, 0.35f), 0.4f, 2);
    }

    public void Refresh()
    {
        // While gems fly, a call changes nothing; the last landing calls this again, with the
        // count already at 0.
        if (!IsCollecting) SetCount(mode.Target[index] - mode.Current[index]);
    }

    /// <summary>
    /// A count of 0 or less means complete. With a target of 5 and 7 collected, the count is -2:
    /// the icon fades, and the badge replaces the number.
    /// </summary>
    private void SetCount(int count)
    {
        icon.Alpha = count > 0 ? 1 : 0.5f;
        countLabel.Active = count > 0;
        completeBadge.Active = count <= 0;
        countLabel.SetNumber(Math.Max(count, 0));
    }
}
