namespace Quillet.Desktop;

/// <summary>The examples that <c>--show</c> opens by name. They show how to write widgets, dialogs and screens.</summary>
internal static class Examples
{
    private static readonly Dictionary<string, Func<Node>> widgets = new()
    {
        ["buttons"] = () => Page("Buttons", ButtonExample.Create()),
        ["toggles"] = () => Page("Toggles", ToggleExample.Create()),
        ["sliders"] = () => Page("Sliders", SliderExample.Create()),
        ["text-field"] = () => Page("Text fields", TextFieldExample.Create()),
        ["labels"] = () => Page("Labels", LabelExample.Create()),
        ["panels"] = () => Page("Panels", PanelExample.Create()),
        ["masks"] = () => Page("Masks", MaskExample.Create()),
        ["lines"] = () => Page("Lines", LineExample.Create()),
        ["layouts"] = () => Page("Layouts", LayoutExample.Create()),
        ["scroll-list"] = () => Page("Scroll lists", ScrollListExample.Create()),
        ["pager"] = () => Page("Pages", PagerExample.Create()),
        ["input"] = () => Page("Input", InputExample.Create()),
        ["particles"] = () => Page("Particles", ParticleExample.Create()),
        ["tweens"] = () => Page("Tweens", TweenExample.Create()),
        ["clips"] = () => Page("Clips", ClipExample.Create()),
        ["solids"] = () => Page("Solids", SolidExample.Create()),
        ["bodies"] = () => Page("Bodies", BodyExample.Create()),
        ["heap"] = () => Page("A heap", BowlExample.Create()),
    };

    private static readonly Dictionary<string, Func<Node>> dialogs = new()
    {
        ["dialog"] = () => Page("", DialogExample.Create()),
        ["question"] = () => Page("", OverlayExamples.CreateQuestion()),
        ["rewards"] = () => Page("", OverlayExamples.CreateDialogWithoutTitle()),
        ["list"] = () => Page("", OverlayExamples.CreateDialogWithList()),
        ["wait"] = () => Page("", OverlayExamples.CreateWaitDialog()),
        ["messages"] = () => Page("Messages", OverlayExamples.CreateMessages()),
        ["update"] = () => Page("", OverlayExamples.CreateDialogPage(static () => new UpdateDialog())),
        ["our-page"] = () => Page("", OverlayExamples.CreateDialogPage(static () => new WinParentVhildSuitDialog("https://example.org"))),
        ["help"] = () => Page("", HelpExample.CreateDialog()),
        ["help-pages"] = () => Page("Help", HelpExample.CreatePages()),
        ["guide"] = () => Page("", GuideExample.CreateForButton()),
        ["guide-page"] = () => Page("", GuideExample.CreateForPage()),
    };

    private static readonly Dictionary<string, Func<Node>> puzzles = new()
    {
        ["tile-heaps"] = static () => BoardLayoutsExample.Create(),
        ["blocks"] = () => Page("", HolderExample.Create()),
        ["islands"] = static () => IslandsExample.Create(),
    };

    /// <summary>Parts of the game that no player gets to see at present.</summary>
    private static readonly Dictionary<string, Func<Node>> unused = new()
    {
        ["canvases"] = () => Page("Canvases", CanvasExample.Create()),
        ["fitting"] = () => Page("Screens", FittingExample.Create()),
        ["capture"] = () => Page("Captured", CaptureExample.Create()),
        ["blur"] = () => Page("A blur", UnusedExamples.CreateBlur()),
        ["title"] = static () => UnusedExamples.CreateTitle(),
        ["busy"] = () => Page("On its way", UnusedExamples.CreateLoadingSign()),
        ["turns"] = () => Page("Buttons in turn", UnusedExamples.CreateAlternatingButtons()),
        ["gear"] = () => Page("A gear that unfolds", UnusedExamples.CreateUnfoldingGear()),
        ["tray"] = () => Page("", TrayExample.Create()),
        ["reward-marks"] = () => Page("", OverlayExamples.CreateRewardIcons()),
        ["guide-cells"] = () => Page("Squares of a lesson", UnusedExamples.CreateGuideCells()),
        ["older-win"] = () => Page("", UnusedExamples.CreateWinCard()),
        ["older-settings"] = () => Page("", UnusedExamples.CreateSettingsDialog()),
        ["share-screen"] = () => Page("All that is seen", UnusedExamples.CreateShareDialog()),
        ["level-offer"] = () => Page("", OfferExamples.CreateLevelOffer()),
        ["no-ads"] = () => Page("Only for players with ads", OfferExamples.CreateNoAdsButton()),
        ["bees"] = () => Page("", UnusedExamples.CreateBeeGuide()),
        ["half-hints"] = () => Page("", OfferExamples.CreateHalfPriceHints()),
        ["attribution"] = () => Page("", ToolExamples.CreateAttributionTool()),
        ["files"] = () => Page("", ToolExamples.CreateFileTool()),
        ["long-list"] = () => Page("", ToolExamples.CreateLongList()),
    };

    public static IReadOnlyList<(string Name, IReadOnlyDictionary<string, Func<Node>> Examples)> Groups { get; } =
    [
        ("Widgets", widgets),
        ("Dialogs and lessons", dialogs),
        ("Pieces of the puzzle games", puzzles),
        ("What the game keeps ready and doesn't use", unused),
    ];

    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = Groups.SelectMany(static group => group.Examples).ToDictionary();

    /// <summary>Puts an example on a background with a title.</summary>
    private static Panel Page(string title, Node example) => new("Page")
    {
        Anchor = Anchor.Fill,
        Picture = "background/1_1",
        Fit = PictureFit.Cover,
        Children = [new Caption(title, Theme.Title, Theme.Blue) { Anchor = Anchor.Top, Y = -70 }, example],
    };
}
