namespace Quillet.Game;

public enum UiElementEnum { Coin, Rank, Pig, Setting }

/// <summary>Connects parts of the map's user interface with the panels together with which they appear and disappear.</summary>
public sealed class BaseUIManager : Component
{
    public required IReadOnlyList<UiElement> Elements { get; init; }

    /// <summary>Connects the first element of each type. Others never move.</summary>
    protected override void OnStart()
    {
        foreach (var element in Elements.DistinctBy(static element => element.Type))
            foreach (var animation in element.Animations) animation.Init(element.View);
    }

    protected override void OnDestroy()
    {
        foreach (var animation in Elements.SelectMany(static element => element.Animations)) animation.Destroy();
    }

    /// <summary>A part of the user interface, and its animations for the panels.</summary>
    public sealed record UiElement(UiElementEnum Type, BaseElementUI View, params ElementAnim[] Animations);
}
