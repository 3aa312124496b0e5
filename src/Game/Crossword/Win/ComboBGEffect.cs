namespace Quillet.Game;

/// <summary>Light at the edges of the screen while words are found in a row.</summary>
public sealed class ComboBGEffect : Component
{
    /// <summary>Rows longer than this get the stronger one.</summary>
    private const int MostForTheWeaker = 5;
    private const float Outside = 1.2f, Time = 0.8f;

    public required Node BG_Combo { get; init; }
    public required Node BG_Combo_max { get; init; }

    public static ComboBGEffect Make()
    {
        var (weak, strong) = (Light("BG_Combo", "#ffd96e66"), Light("BG_Combo_max", "#ffc64d99"));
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
        else if (correctTimes <= MostForTheWeaker) Come(BG_Combo);
        else
        {
            Come(BG_Combo_max);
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

    private static void Come(Node light)
    {
        light.KillTweens();
        light.Active = true;
        light.ScaleTo(1, Time);
    }

    private static void Leave(Node light, float delay = 0)
    {
        if (!light.Active) return;
        light.KillTweens();
        light.ScaleTo(Outside, Time).Delay(delay).Then(() => light.Active = false);
    }

    private static Panel Light(string name, Color color) => new(name) { Picture = "ui/edge-light", Color = color, Anchor = Anchor.Fill };
}
