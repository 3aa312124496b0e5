namespace Quillet.Game;

/// <summary>Extends two parts of a level to the upper edge of a screen with a notch.</summary>
public sealed class PlaySceneAdapt : Component
{
    public required Node adjustUI { get; init; }
    public required Node userGuid { get; init; }

    protected override void OnStart()
    {
        if (!Notch.Has(Notch.Usual)) return;
        foreach (var node in new[] { adjustUI, userGuid })
        {
            // Moves only the upper edge.
            var gap = node.Y + node.Height * (1 - node.Pivot.Y);
            node.Height -= gap;
            node.Y -= gap * node.Pivot.Y;
        }
    }
}

/// <summary>Moves the settings button of the title below a notch.</summary>
public sealed class LoginSceneAdapt : Component
{
    public required Node settingButtonTransform { get; init; }
    public float YDirectionDistance { get; init; } = -50;

    protected override void OnStart()
    {
        if (Notch.Has(Notch.Usual)) settingButtonTransform.Y += YDirectionDistance;
    }
}

/// <summary>Moves the buttons of the map below a notch.</summary>
public sealed class MapSceneAdapt : Component
{
    public Node? settingTransform { get; init; }
    public Node? MapButtonList { get; init; }
    public Node? DailyButtonTransform { get; init; }
    public float YDirectionDistance { get; init; } = -50;

    protected override void OnStart()
    {
        if (!Notch.Has(Notch.Usual)) return;
        foreach (var node in new[] { settingTransform, MapButtonList, DailyButtonTransform }) node?.Y += YDirectionDistance;
    }
}
