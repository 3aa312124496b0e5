using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

public enum ItemState { Lock, Unlock }

/// <summary>A level on the map: a medallion with its number. Only the one where the plane stands glows.</summary>
public class UIMapItem : Button
{
    private const float Passed = 112, Current = 168;

    private readonly Caption levelName = new("", 44, Theme.Coral) { Size = (90, 70), MinTextSize = 20, Y = 1 };
    private readonly Panel glow = new("Glow") { Picture = "ui/glow", Color = "#fff3b8d0", Size = (460, 460) };
    private readonly Panel ring = new("Ring") { Picture = "ui/ring", Color = "#ffffffb0", Components = [new TimeAnimation(Pulse)] };
    private readonly Panel disc = new("Disc");
    private readonly Row starRoot = new() { Name = "Stars", FitWidth = true, FitHeight = true, Spacing = -4, Y = -74, Active = false };

    public UIMapItem(TileLevelConfig_Data row, Vec2 position)
    {
        (LevelConfig, Name, Size, Position) = (row, $"{row.Id}", (150, 150), position);
        levelName.SetNumber(row.Id);
        disc.Add(levelName);
        foreach (var part in new Node[] { glow, ring, disc, starRoot }) Add(part);
        if (row is { HardMark: 1, Checkpoint: 0 })
            disc.Add(new Panel("Hard") { Picture = "ui/icon-fire", Size = (54, 54), Anchor = TopRight, Position = (-4, -8) });
    }

    public TileLevelConfig_Data LevelConfig { get; }
    public int LevelId => LevelConfig.Id;
    public int star { get; private set; }

    /// <summary>Whether its unlocked look has been seen.</summary>
    public bool isUnlock { get; private set; }

    /// <summary>How many of its three stars are the player's.</summary>
    public void SetStar(int count)
    {
        star = count;
        starRoot.DestroyChildrenNow();
        for (var i = 0; i < 3; i++) starRoot.Add(new Panel { Picture = "ui/icon-star", Size = (40, 40), Color = i < count ? Color.White : "#23335c90" });
        starRoot.Active = count > 0;
    }

    /// <param name="isHere">Whether the plane stands here.</param>
    public void SetState(ItemState state, bool isHere)
    {
        isUnlock |= state == ItemState.Unlock;
        glow.Active = ring.Active = isHere;
        disc.Picture = isHere ? "ui/node-current" : state == ItemState.Unlock ? "ui/node-passed" : "ui/node-locked";
        disc.Size = Vec2.One * (isHere ? Current : Passed);
        levelName.Outline = (isHere ? Theme.Gold : state == ItemState.Unlock ? Theme.Coral : Theme.Grey).Dark;
        levelName.TextSize = isHere ? 64 : 44;
        levelName.Size = isHere ? (130, 90) : (90, 70);
    }

    /// <summary>The plane has come here for the first time.</summary>
    public void UnlockLevel()
    {
        if (isUnlock) return;
        SetState(ItemState.Unlock, isHere: false);
        disc.KillTweens(finish: true);
        disc.PunchScale((0.3f, 0.3f), 0.5f, 2);
    }

    private static void Pulse(Node ring, float time)
    {
        var way = time * 0.6f % 1;
        (ring.Size, ring.Alpha) = (Vec2.One * float.Lerp(Current, Current * 1.6f, way), 1 - way);
    }
}
