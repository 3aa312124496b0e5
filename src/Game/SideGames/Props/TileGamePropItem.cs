using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>The button of a helper, such as undo. It shows how many the player has. If there are none left, the player can buy more.</summary>
public sealed class TileGamePropItem : Button
{
    private readonly Badge countBadge = new() { Name = "Count", Scale = (1.13f, 1.13f) };
    private readonly Panel plusBadge = new("Add")
    {
        Picture = "ui/badge-green", Size = (54, 52), Anchor = TopRight, Position = (-14, -12),
        Children = [new Panel { Picture = "ui/plus", Size = (28, 28), Y = 1 }],
    };

    private readonly Panel aimRing = new("Light")
    {
        Picture = "ui/ring", Color = Theme.Gold, Active = false, Components = [new TimeAnimation(Pulse)],
    };

    public TileGamePropItem(int id)
    {
        Prop = TileProp.Find(id)!;
        Name = $"{id}";
        Picture = Prop.Icon;
        Size = (132, 132);
        ClickCooldown = DoubleClickGuard.Duration;
        Add(aimRing);
        Add(countBadge);
        Add(plusBadge);
        AddComponent(new PropListener(Refresh));
    }

    public TileProp Prop { get; }

    /// <summary>The id of the helper, see <see cref="TileGamePropId"/>.</summary>
    public int propIndex => Prop.Id;

    /// <summary>Whether the player is choosing a target for this helper. The button is highlighted then.</summary>
    public bool IsAiming { get => aimRing.Active; set => aimRing.Active = value; }

    // ---- what a click does. These functions are called in this order ----

    /// <summary>Returns whether the player can click the button now.</summary>
    public Func<bool> CanUse { get; init; } = static () => true;

    /// <summary>Returns a message if the player can't use or buy the helper now. Otherwise returns null.</summary>
    public Func<string?> FindWarning { get; init; } = static () => null;

    /// <summary>Returns whether the helper would change anything now. If not, a click does nothing, and the player keeps the helper.</summary>
    public Func<bool> HasEffect { get; init; } = static () => true;

    /// <summary>
    /// Called instead of <see cref="Use"/> if the player first has to choose a target, for example for a magnet. After that, the caller has to call
    /// <see cref="TrySpend"/>.
    /// </summary>
    public Action? Aim { get; init; }

    /// <summary>Called when the player uses the helper. At this moment, the helper has already been taken from the player.</summary>
    public Action? Use { get; init; }

    protected override void OnClick()
    {
        if (!CanUse()) return;
        if (FindWarning() is { } warning)
        {
            Toast.Instance?.ShowMessage(warning);
            return;
        }
        if (Prop.Count < 1)
        {
            PageManager.Instance?.OpenUI(SideGame.Current!.OfferPage, Prop.Id);
            return;
        }
        if (!HasEffect()) return;
        if (Aim is not null) Aim();
        else if (TrySpend()) Use?.Invoke();
    }

    /// <summary>Takes one of these helpers from the player. Returns false if the player has none.</summary>
    public bool TrySpend()
    {
        if (!TilePropManager.Instance.UseProp(Prop.Id, 1)) return false;
        BQAnalyReport.PutTileHintConsume(Prop.Id);
        return true;
    }

    private void Refresh()
    {
        countBadge.Text = Prop.Count > 0 ? $"{Prop.Count:N0}" : "";
        plusBadge.Active = Prop.Count <= 0;
    }

    private static void Pulse(Node ring, float time) => ring.Size = Vec2.One * (172 + 10 * MathF.Sin(time * 5));

    /// <summary>Calls a function whenever the number of the player's helpers may have changed.</summary>
    private sealed class PropListener(Action refresh) : Component
    {
        protected override void OnEnable()
        {
            EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshProp, refresh);
            refresh();
        }

        protected override void OnDisable() => EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshProp, refresh);
    }
}
