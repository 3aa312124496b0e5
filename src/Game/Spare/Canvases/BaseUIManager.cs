namespace Quillet.Game;

public enum UiElementEnum { Coin, Rank, pig, setting }

/// <summary>Connects parts of the map's user interface with the panels together with which they appear and disappear.</summary>
public sealed class BaseUIManager : Component
{
    public sealed record UiElement(UiElementEnum TypeElement, BaseElementUI UiElementClass, params ElementAnim[] ElementAnims);

    public required IReadOnlyList<UiElement> Uis { get; init; }

    /// <summary>The first element of each type.</summary>
    public Dictionary<UiElementEnum, BaseElementUI> uis { get; } = [];

    protected override void OnStart()
    {
        foreach (var element in Uis)
        {
            if (!uis.TryAdd(element.TypeElement, element.UiElementClass)) continue;
            foreach (var anim in element.ElementAnims) anim.Init(element.UiElementClass);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var anim in Uis.SelectMany(static element => element.ElementAnims)) anim.Destroy();
    }
}
