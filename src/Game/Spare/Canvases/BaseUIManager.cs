namespace Quillet.Game;

public enum UiElementEnum { Coin, Rank, pig, setting }

/// <summary>Ties the parts at the sides of a map to the panels that they come and go with.</summary>
public sealed class BaseUIManager : Component
{
    public sealed record UiElement(UiElementEnum TypeElement, BaseElementUI UiElementClass, params ElementAnim[] ElementAnims);

    public required IReadOnlyList<UiElement> Uis { get; init; }
    /// <summary>The first of each kind counts.</summary>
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
