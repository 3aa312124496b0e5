namespace Quillet.Game;

/// <summary>
/// A level's button on the map of the gardens or of the Halloween event. It shows whether the level is won, the next one to play, or locked.
/// </summary>
public sealed class ButterFlyMapLevelBtn : Button
{
    private const float NormalSize = 108, CurrentSize = 142;

    private readonly LevelGlow glow = new(CurrentSize);
    private readonly Panel body = new("Body");
    private readonly Caption number;
    private readonly int level;

    public ButterFlyMapLevelBtn(int level, Action click)
    {
        this.level = level;
        Name = $"Level {level + 1}";
        Size = (NormalSize, NormalSize);
        Click = click;
        Add(glow);
        Add(body);
        number = Add(new Caption($"{level + 1}", 42, Theme.Coral) { Y = 2 });
    }

    /// <summary>Shows whether the level is won, the next one to play, or locked.</summary>
    /// <param name="newestLevel">The index of the next level to play.</param>
    public void Show(int newestLevel)
    {
        glow.Active = level == newestLevel;
        if (level < newestLevel) SetLook("ui/node-passed", Theme.Coral, NormalSize);
        else if (level == newestLevel) SetLook("ui/node-current", Theme.Gold, CurrentSize);
        else SetLook("ui/node-locked", Theme.Grey, NormalSize);
    }

    private void SetLook(Picture picture, Tone tone, float size)
    {
        body.Picture = picture;
        body.Size = (size, size);
        number.OutlineColor = tone.Dark;
    }
}
