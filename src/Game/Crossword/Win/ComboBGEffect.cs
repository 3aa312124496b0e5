namespace Quillet.Game;

/// <summary>Light at the edges of the screen while words are found in a row.</summary>
public sealed class ComboBGEffect : Component
{
    /// <summary>Rows longer than this get the stronger one.</summary>
    private const int MostForTheWeaker = 5;
    private const float Outside = 1.2f, Time = 0.8f;
    private const float Weak = 0.5f, Strong = 0.75f;

    public required Node BG_Combo { get; init; }
    public required Node BG_Combo_max { get; init; }

    public static ComboBGEffect Create()
    {
        var (weak, strong) = (Light("BG_Combo"), Light("BG_Combo_max"));
        var effect = new ComboBGEffect { BG_Combo = weak, BG_Combo_max = strong };
        _ = new Node("ComboBGEffect") { Anchor = Anchor.Fill, TouchThrough = true, Children = [weak, strong], Components = [effect] };
        return effect;
    }

    public void ShowComboBGEffect(bool isShow, int correctTimes)
    {
        if (!isShow)
        {
            Leave(BG_Combo);
            Leave(BG_Combo_max);
        }
        else if (correctTimes <= MostForTheWeaker) Come(BG_Combo, Weak);
        else
        {
            Come(BG_Combo_max, Strong);
            Leave(BG_Combo, Time);
        }
    }

    protected override void OnCreate()
    {
        HideAtOnce();
        EventDispatcher.AddEventListener(GlobalEvents.LeaveGameCanvas, HideAtOnce);
    }

    private void HideAtOnce()
    {
        foreach (var light in new[] { BG_Combo, BG_Combo_max })
        {
            light.KillTweens();
            (light.Scale, light.Active) = ((Outside, Outside), false);
        }
    }

    /// <summary>In the colour of the found letters, which suits any land and hour.</summary>
    private static void Come(Node light, float strength)
    {
        light.KillTweens();
        (light.Active, light.Color) = (true, Data.LevelData.gameLevelData.PanColor.Fade(strength));
        light.ScaleTo(1, Time);
    }

    private static void Leave(Node light, float delay = 0)
    {
        if (!light.Active) return;
        light.KillTweens();
        light.ScaleTo(Outside, Time).Delay(delay).Then(() => light.Active = false);
    }

    private static Panel Light(string name) => new(name) { Picture = "ui/edge-light", IsAdditive = true, Anchor = Anchor.Fill };
}
