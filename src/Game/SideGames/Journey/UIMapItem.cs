using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

public enum ItemState { Lock, Unlock }

/// <summary>The round button of a level on the map. It is larger if the plane is at this level.</summary>
public class UIMapItem : Button
{
    private const float NormalSize = 112, CurrentSize = 168;
    private const int MaxStars = 3;

    private readonly Caption levelText = new("", 44, Theme.Coral) { Size = (90, 70), MinTextSize = 20, Y = 1 };
    private readonly Panel glow = new("Glow") { Picture = "ui/glow", Color = "#fff3b8d0", Size = (460, 460) };
    private readonly Panel ring = new("Ring")
    {
        Picture = "ui/ring", Color = "#ffffffb0", Components = [new TimeAnimation(Pulse)],
    };
    private readonly Panel disc = new("Disc");
    private readonly Row starRow = new()
    {
        Name = "Stars", FitWidth = true, FitHeight = true, Spacing = -4, Y = -74, Active = false,
    };

    public UIMapItem(TileLevelConfig_Data row, Vec2 position)
    {
        LevelConfig = row;
        Name = $"{row.Id}";
        Size = (150, 150);
        Position = position;
        levelText.SetNumber(row.Id);
        disc.Add(levelText);
        Add(glow);
        Add(ring);
        Add(disc);
        Add(starRow);
        if (row is { IsMarkedAsHard: true, HasGift: false })
            disc.Add(new Panel("Hard") { Picture = "ui/icon-fire", Size = (54, 54), Anchor = TopRight, Position = (-4, -8) });
    }

    public TileLevelConfig_Data LevelConfig { get; }
    public int LevelId => LevelConfig.Id;

    /// <summary>How many of the level's stars the player has earned.</summary>
    public int StarCount { get; private set; }

    public bool HasAllStars => StarCount >= MaxStars;

    /// <summary>Whether the map already shows the level as unlocked.</summary>
    public bool IsUnlocked { get; private set; }

    /// <summary>Shows how many stars the player has earned in this level. If there are none, no stars are shown.</summary>
    public void SetStar(int count)
    {
        StarCount = count;
        starRow.DestroyChildrenNow();
        for (var i = 0; i < MaxStars; i++)
        {
            var isEarned = i < count;
            starRow.Add(new Panel { Picture = "ui/icon-star", Size = (40, 40), Color = isEarned ? Color.White : "#23335c90" });
        }
        starRow.Active = count > 0;
    }

    /// <param name="isPlaneHere">Whether the plane is at this level.</param>
    public void SetState(ItemState state, bool isPlaneHere)
    {
        IsUnlocked |= state == ItemState.Unlock;
        glow.Active = isPlaneHere;
        ring.Active = isPlaneHere;
        if (isPlaneHere) ShowDisc("ui/node-current", Theme.Gold, CurrentSize, textSize: 64, textArea: (130, 90));
        else if (state == ItemState.Unlock) ShowDisc("ui/node-passed", Theme.Coral, NormalSize, textSize: 44, textArea: (90, 70));
        else ShowDisc("ui/node-locked", Theme.Grey, NormalSize, textSize: 44, textArea: (90, 70));
    }

    /// <summary>Shows with an animation that the level is now unlocked.</summary>
    public void UnlockLevel()
    {
        if (IsUnlocked) return;
        SetState(ItemState.Unlock, isPlaneHere: false);
        disc.KillTweens(finish: true);
        disc.PunchScale((0.3f, 0.3f), 0.5f, 2);
    }

    private void ShowDisc(Picture picture, Tone tone, float size, float textSize, Vec2 textArea)
    {
        disc.Picture = picture;
        disc.Size = Vec2.One * size;
        levelText.OutlineColor = tone.Dark;
        levelText.TextSize = textSize;
        levelText.Size = textArea;
    }

    private static void Pulse(Node ring, float time)
    {
        var progress = time * 0.6f % 1;
        ring.Size = Vec2.One * float.Lerp(CurrentSize, CurrentSize * 1.6f, progress);
        ring.Alpha = 1 - progress;
    }
}
