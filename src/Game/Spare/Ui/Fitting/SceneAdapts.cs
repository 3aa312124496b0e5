namespace Quillet.Game;

/// <summary>Extends two parts of a level to the upper edge of a screen with a notch.</summary>
public sealed class PlaySceneAdapt : Component
{
    public required Node Content { get; init; }
    public required Node Tutorial { get; init; }

    protected override void OnStart()
    {
        if (!Notch.Has(Notch.Usual)) return;
        foreach (var node in new[] { Content, Tutorial })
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
    public required Node SettingsButton { get; init; }
    public float Distance { get; init; } = -50;

    protected override void OnStart()
    {
        if (Notch.Has(Notch.Usual)) SettingsButton.Y += Distance;
    }
}

/// <summary>Moves the buttons of the map below a notch.</summary>
public sealed class MapSceneAdapt : Component
{
    public Node? SettingsButton { get; init; }
    public Node? MapButtons { get; init; }
    public Node? DailyButton { get; init; }
    public float Distance { get; init; } = -50;

    protected override void OnStart()
    {
        if (!Notch.Has(Notch.Usual)) return;
        foreach (var node in new[] { SettingsButton, MapButtons, DailyButton }) node?.Y += Distance;
    }
}
