/*
 * Maps the name of each example to a function that builds its node tree. The names are split over
 * four tables, which Groups lists with headings for people and All merges for a lookup by name.
 * Most entries pass through OnPage, which wraps a creator so that its result lands on a page with
 * a background, while a few go in bare and bring their own surroundings. Filling the tables builds
 * no nodes: a creator first runs when somebody invokes its function, and each invocation builds a
 * new tree. To add an example, put one entry into the table that suits it.
 */
namespace Quillet.Desktop;

/// <summary>The examples that the option <c>--show</c> opens by name. They show how to write widgets, dialogs and screens.</summary>
internal static class Examples
{
    /// <summary>
    /// The key is the name to look up, and the second argument of OnPage is the heading shown on
    /// the page. Passing the method Create without parentheses matters, as OnPage needs something
    /// that it can call later.
    /// </summary>
    private static readonly Dictionary<string, Func<Node>> Widgets = new()
    {
        ["buttons"] = OnPage(ButtonExample.Create, "Buttons"),
        ["toggles"] = OnPage(ToggleExample.Create, "Toggles"),
        ["sliders"] = OnPage(SliderExample.Create, "Sliders"),
        ["text-field"] = OnPage(TextFieldExample.Create, "Text fields"),
        ["labels"] = OnPage(LabelExample.Create, "Labels"),
        ["panels"] = OnPage(PanelExample.Create, "Panels"),
        ["masks"] = OnPage(MaskExample.Create, "Masks"),
        ["lines"] = OnPage(LineExample.Create, "Lines"),
        ["layouts"] = OnPage(LayoutExample.Create, "Layouts"),
        ["scroll-list"] = OnPage(ScrollListExample.Create, "Scroll lists"),
        ["pager"] = OnPage(PagerExample.Create, "Pages"),
        ["input"] = OnPage(InputExample.Create, "Input"),
        ["particles"] = OnPage(ParticleExample.Create, "Particles"),
        ["tweens"] = OnPage(TweenExample.Create, "Tweens"),
        ["clips"] = OnPage(ClipExample.Create, "Clips"),
        ["solids"] = OnPage(SolidExample.Create, "Solids"),
        ["bodies"] = OnPage(BodyExample.Create, "Bodies"),
        ["heap"] = OnPage(BowlExample.Create, "A heap"),
    };

    /// <summary>
    /// Entries that name a dialog class directly need two steps: CreateDialogPage gets a factory
    /// and builds a page that can open the dialog repeatedly, then OnPage puts the background
    /// behind it. The other entries use methods that already return a complete page or node.
    /// </summary>
    private static readonly Dictionary<string, Func<Node>> Dialogs = new()
    {
        ["dialog"] = OnPage(DialogExample.Create),
        ["question"] = OnPage(OverlayExamples.CreateQuestion),
        ["rewards"] = OnPage(OverlayExamples.CreateDialogWithoutTitle),
        ["list"] = OnPage(OverlayExamples.CreateDialogWithList),
        ["wait"] = OnPage(OverlayExamples.CreateWaitDialog),
        ["messages"] = OnPage(OverlayExamples.CreateMessages, "Messages"),
        ["update"] = OnPage(static () => OverlayExamples.CreateDialogPage(static () => new UpdateDialog())),
        ["our-page"] = OnPage(static () => OverlayExamples.CreateDialogPage(static () => new WinParentVhildSuitDialog("https://example.org"))),
        ["help"] = OnPage(HelpExample.CreateDialog),
        ["help-pages"] = OnPage(HelpExample.CreatePages, "Help"),
        ["guide"] = OnPage(GuideExample.CreateForButton),
        ["guide-page"] = OnPage(GuideExample.CreateForPage),
    };

    /// <summary>
    /// Two entries skip OnPage, so they get neither its background nor its caption. The islands,
    /// for example, stand in a Canvas of their own with a sky behind them, which a second
    /// background would only double.
    /// </summary>
    private static readonly Dictionary<string, Func<Node>> Puzzles = new()
    {
        ["tile-heaps"] = BoardLayoutsExample.Create,
        ["blocks"] = OnPage(HolderExample.Create),
        ["islands"] = IslandsExample.Create,
    };

    /// <summary>Parts of the game that players can't see at present, because nothing opens them.</summary>
    private static readonly Dictionary<string, Func<Node>> Unused = new()
    {
        ["canvases"] = OnPage(CanvasExample.Create, "Canvases"),
        ["fitting"] = OnPage(FittingExample.Create, "Screens"),
        ["capture"] = OnPage(CaptureExample.Create, "Captured"),
        ["blur"] = OnPage(UnusedExamples.CreateBlur, "A blur"),
        ["title"] = UnusedExamples.CreateTitle,
        ["busy"] = OnPage(UnusedExamples.CreateLoadingSign, "On its way"),
        ["turns"] = OnPage(UnusedExamples.CreateAlternatingButtons, "Buttons in turn"),
        ["gear"] = OnPage(UnusedExamples.CreateUnfoldingGear, "A gear that unfolds"),
        ["tray"] = OnPage(TrayExample.Create),
        ["reward-marks"] = OnPage(OverlayExamples.CreateRewardIcons),
        ["guide-cells"] = OnPage(TutorialCellsExample.Create, "Squares of a lesson"),
        ["older-win"] = OnPage(UnusedExamples.CreateWinCard),
        ["older-settings"] = OnPage(UnusedExamples.CreateSettingsDialog),
        ["email"] = OnPage(static () => OverlayExamples.CreateDialogPage(static () => new EmailDialog())),
        ["older-quit"] = OnPage(static () => OverlayExamples.CreateDialogPage(static () => new QuitGameDialog())),
        ["share-screen"] = OnPage(UnusedExamples.CreateShareDialog, "All that is seen"),
        ["level-offer"] = OnPage(OfferExamples.CreateLevelOffer),
        ["no-ads"] = OnPage(OfferExamples.CreateNoAdsButton, "Only for players with ads"),
        ["bees"] = OnPage(UnusedExamples.CreateBeeGuide),
        ["half-hints"] = OnPage(OfferExamples.CreateHalfPriceHints),
        ["attribution"] = OnPage(ToolExamples.CreateAttributionTool),
        ["files"] = OnPage(ToolExamples.CreateFileTool),
        ["long-list"] = OnPage(ToolExamples.CreateLongList),
    };

    /// <summary>
    /// Must stay below the four tables, because static initializers run from top to bottom: placed
    /// above them, it would store null instead of each table. The array also sets the order in
    /// which the groups are listed.
    /// </summary>
    public static IReadOnlyList<(string Name, IReadOnlyDictionary<string, Func<Node>> Examples)> Groups { get; } =
    [
        ("Widgets", Widgets),
        ("Dialogs and tutorials", Dialogs),
        ("Parts of the puzzle games", Puzzles),
        ("Spare code that the game doesn't use", Unused),
    ];

    /// <summary>
    /// Must stay below Groups, which it reads during initialization. ToDictionary throws on a
    /// duplicate key, so a name has to be unique across all four tables and not just within its
    /// own. A duplicate would make the whole class fail at its first use. Lookups are
    /// case-sensitive: "buttons" is found, "Buttons" is not.
    /// </summary>
    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = Groups.SelectMany(static group => group.Examples).ToDictionary();

    /// <summary>Puts an example on a page with a background and, if given, a title.</summary>
    private static Func<Node> OnPage(Func<Node> createExample, string title = "") => () => CreatePage(title, createExample());

    /// <summary>
    /// Fill makes the page cover its parent, and Cover suits the picture to that area. The caption
    /// hangs 70 units below the top edge, so an example that reaches up there shares the space with
    /// it.
    /// </summary>
    private static Panel CreatePage(string title, Node example) => new("Page")
    {
        Anchor = Anchor.Fill,
        Picture = "background/1_1",
        Fit = PictureFit.Cover,
        Children = [new Caption(title, Theme.Title, Theme.Blue) { Anchor = Anchor.Top, Y = -70 }, example],
    };
}
