using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The button of a prop: its sign, and how many are left, or a plus. It asks for more when there are none, and follows every
/// change by itself.
/// </summary>
public sealed class TileGamePropItem : Button
{
    private readonly Badge count = new() { Name = "Count", Scale = (1.13f, 1.13f) };
    private readonly Panel add = new("Add")
    {
        Picture = "ui/badge-green", Size = (54, 52), Anchor = TopRight, Position = (-14, -12),
        Children = [new Panel { Picture = "ui/plus", Size = (28, 28), Y = 1 }],
    };

    private readonly Panel light = new("Light") { Picture = "ui/ring", Color = Theme.Gold, Active = false, Components = [new TimeAnimation(Pulse)] };

    public TileGamePropItem(int id)
    {
        (propIndex, Name, Picture, Size, ClickCooldown) = (id, $"{id}", TileProp.Find(id)!.Icon, (132, 132), DoubleClickGuard.Duration);
        Add(light);
        Add(count);
        Add(add);
        AddComponent(new Listener(RefreshPropItem));
    }

    public int propIndex { get; }

    /// <summary>What the prop does. It is spent before that.</summary>
    public Action? Use { get; init; }
    /// <summary>For a prop that first has to be pointed at something. Whoever hears of that calls <see cref="TrySpend"/>.</summary>
    public Action? Aim { get; init; }
    /// <summary>Lit while it waits for what it shall be used on.</summary>
    public bool IsAiming { get => light.Active; set => light.Active = value; }
    /// <summary>Whether the player may reach for it now.</summary>
    public Func<bool> CanUse { get; init; } = static () => true;
    /// <summary>What speaks against it now, for the player to read. It is neither used nor sold then.</summary>
    public Func<string?> Warning { get; init; } = static () => null;
    /// <summary>Whether there is anything that it could do; it is kept otherwise.</summary>
    public Func<bool> HasEffect { get; init; } = static () => true;

    public void RefreshPropItem()
    {
        var left = TilePropManager.Instance.GetPropCount(propIndex);
        count.Text = left > 0 ? $"{left:N0}" : "";
        add.Active = left <= 0;
    }

    protected override void OnClick()
    {
        if (!CanUse()) return;
        if (Warning() is { } reason) Toast.instance?.ShowMessage(reason);
        else if (TilePropManager.Instance.GetPropCount(propIndex) < 1) PageManager.Instance?.OpenUI(SideGame.Current!.OfferPage, propIndex);
        else if (!HasEffect()) return;
        else if (Aim is not null) Aim();
        else if (TrySpend()) Use?.Invoke();
    }

    /// <summary>Takes one; answers false when there is none.</summary>
    public bool TrySpend()
    {
        if (!TilePropManager.Instance.UseProp(propIndex, 1)) return false;
        BQAnalyReport.PutTileHintConsume(propIndex);
        return true;
    }

    private static void Pulse(Node ring, float time) => ring.Size = Vec2.One * (172 + 10 * MathF.Sin(time * 5));

    private sealed class Listener(Action refresh) : Component
    {
        protected override void OnEnable()
        {
            EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshProp, refresh);
            refresh();
        }

        protected override void OnDisable() => EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshProp, refresh);
    }
}
