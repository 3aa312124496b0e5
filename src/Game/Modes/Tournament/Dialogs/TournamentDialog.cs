/*
 * Builds the page that the ranking dialogs share, and asks for the banner to be hidden while such
 * a dialog is open. A subclass calls CreatePage from its CreateView, then fills the list in
 * RefreshData.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Base class of the dialogs that fill the screen with the tournament's ranking.</summary>
public abstract class TournamentDialog : Dialog
{
    protected static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    protected static WeekendRankData TournamentState => Data.WeekendRankData;

    /// <summary>
    /// Null until CreatePage has run, although its type doesn't say so. Use it only once the view
    /// exists.
    /// </summary>
    protected WeekRankListView rankListView { get; private set; } = null!;

    /// <param name="bottomMargin">The height of the free space below the ranking.</param>
    /// <param name="parts">Other nodes of the page, such as buttons.</param>
    protected Node CreatePage(Caption title, float bottomMargin, params ReadOnlySpan<Node> parts)
    {
        var appearance = TournamentAppearance.Current;
        rankListView = new(bottomMargin);
        title.Anchor = Top;
        title.Y = -66;
        var column = PlayScene.CreateFrame(
            new Panel("Glow") { Picture = "ui/glow", Color = "#ffe08acc", Size = (460, 460), Anchor = Top, Y = -226 },
            rankListView,
            title);
        foreach (var part in parts) column.Add(part);
        var page = new Node("Page")
        {
            Anchor = Fill, Touchable = true,
            Children = [
                Landscape.CreatePanel(appearance.LandscapeName),
                new Panel("Rays")
                {
                    Picture = "ui/rays", Color = "#ffffff50", Size = (1300, 1300), Anchor = Top, Y = -230,
                    Components = [new Rotate { degreesPerSecond = 3 }],
                },
                new TopShade("#06203a66"),
                column,
            ],
        };
        // The alpha is set to 0 at the start of "show", so the page fades in over 0.2 seconds from
        // fully transparent. "hide" fades from whatever alpha the page has then.
        page.Add<Animator>()
            .Add("show", () => new Sequence(page).Insert(0, () => page.Alpha = 0).Insert(0, page.FadeTo(1, 0.2f)))
            .Add("hide", () => new Sequence(page).Insert(0, page.FadeTo(0, 0.16f)));
        return page;
    }

    protected override void OnShown() => EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
    /// <summary>
    /// An override has to call this base method, or the event that brings the banner back isn't
    /// sent.
    /// </summary>
    protected override void OnClosed() => EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
}
