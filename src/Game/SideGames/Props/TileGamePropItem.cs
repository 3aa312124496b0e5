using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The button of a helper such as undo (prop). It shows how many the player has left. If there are none, it shows a plus sign, and a tap opens
/// the page that sells the helper.
/// </summary>
public sealed class TileGamePropItem : Button
{
    private readonly Badge countBadge = new() { Name = "Count", Scale = (1.13f, 1.13f) };
    private readonly Panel plusBadge = new("Add")
    {
        Picture = "ui/badge-green", Size = (54, 52), Anchor = TopRight, Position = (-14, -12),
        Children = [new Panel { Picture = "ui/plus", Size = (28, 28), Y = 1 }],
    };

    private readonly Panel aimRing = new("Light") { Picture = "ui/ring", Color = Theme.Gold, Active = false, Components = [new TimeAnimation(Pulse)] };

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
        AddComponent(new PropListener(RefreshPropItem));
    }

    public TileProp Prop { get; }

    /// <summary>The id of the helper.</summary>
    public int propIndex => Prop.Id;

    /// <summary>Called when the player uses the helper. It has already been taken from the player's stock.</summary>
    public Action? Use { get; init; }

    /// <summary>
    /// Replaces <see cref="Use"/> for a helper that needs a target, such as a magnet. Lets the player choose the target. The caller has to call
    /// <see cref="TrySpend"/> afterwards.
    /// </summary>
    public Action? Aim { get; init; }

    /// <summary>Whether the button is highlighted, because the player has to choose a target.</summary>
    public bool IsAiming { get => aimRing.Active; set => aimRing.Active = value; }

    /// <summary>Whether the button reacts to taps now.</summary>
    public Func<bool> CanUse { get; init; } = static () => true;

    /// <summary>Returns a message for the player if the helper can be neither used nor bought now, or else null.</summary>
    public Func<string?> FindWarning { get; init; } = static () => null;

    /// <summary>Whether the helper would change anything now. If not, a tap does nothing, and the player keeps the helper.</summary>
    public Func<bool> HasEffect { get; init; } = static () => true;

    private void RefreshPropItem()
    {
        countBadge.Text = Prop.Count > 0 ? $"{Prop.Count:N0}" : "";
        plusBadge.Active = Prop.Count <= 0;
    }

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

    /// <summary>Takes one of the helpers from the player's stock. Returns false if there is none left.</summary>
    public bool TrySpend()
    {
        if (!TilePropManager.Instance.UseProp(Prop.Id, 1)) return false;
        BQAnalyReport.PutTileHintConsume(Prop.Id);
        return true;
    }

    private static void Pulse(Node ring, float time) => ring.Size = Vec2.One * (172 + 10 * MathF.Sin(time * 5));

    /// <summary>Calls a handler when the node becomes active, and whenever the player's helpers have changed.</summary>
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
