namespace Quillet.Desktop;

/// <summary>The examples that <c>--show</c> opens by name. They show how to write widgets, dialogs and screens.</summary>
internal static class Examples
{
    private static readonly Dictionary<string, Func<Node>> Widgets = new()
    {
        ["buttons"] = () => CreatePage("Buttons", ButtonExample.Create()),
        ["toggles"] = () => CreatePage("Toggles", ToggleExample.Create()),
        ["sliders"] = () => CreatePage("Sliders", SliderExample.Create()),
        ["text-field"] = () => CreatePage("Text fields", TextFieldExample.Create()),
        ["labels"] = () => CreatePage("Labels", LabelExample.Create()),
        ["panels"] = () => CreatePage("Panels", PanelExample.Create()),
        ["masks"] = () => CreatePage("Masks", MaskExample.Create()),
        ["lines"] = () => CreatePage("Lines", LineExample.Create()),
        ["layouts"] = () => CreatePage("Layouts", LayoutExample.Create()),
        ["scroll-list"] = () => CreatePage("Scroll lists", ScrollListExample.Create()),
        ["pager"] = () => CreatePage("Pages", PagerExample.Create()),
        ["input"] = () => CreatePage("Input", InputExample.Create()),
        ["particles"] = () => CreatePage("Particles", ParticleExample.Create()),
        ["tweens"] = () => CreatePage("Tweens", TweenExample.Create()),
        ["clips"] = () => CreatePage("Clips", ClipExample.Create()),
        ["solids"] = () => CreatePage("Solids", SolidExample.Create()),
        ["bodies"] = () => CreatePage("Bodies", BodyExample.Create()),
        ["heap"] = () => CreatePage("A heap", BowlExample.Create()),
    };

    private static readonly Dictionary<string, Func<Node>> Dialogs = new()
    {
        ["dialog"] = () => CreatePage("", DialogExample.Create()),
        ["question"] = () => CreatePage("", OverlayExamples.CreateQuestion()),
        ["rewards"] = () => CreatePage("", OverlayExamples.CreateDialogWithoutTitle()),
        ["list"] = () => CreatePage("", OverlayExamples.CreateDialogWithList()),
        ["wait"] = () => CreatePage("", OverlayExamples.CreateWaitDialog()),
        ["messages"] = () => CreatePage("Messages", OverlayExamples.CreateMessages()),
        ["update"] = () => CreatePage("", OverlayExamples.CreateDialogPage(static () => new UpdateDialog())),
        ["our-page"] = () => CreatePage("", OverlayExamples.CreateDialogPage(static () => new WinParentVhildSuitDialog("https://example.org"))),
        ["help"] = () => CreatePage("", HelpExample.CreateDialog()),
        ["help-pages"] = () => CreatePage("Help", HelpExample.CreatePages()),
        ["guide"] = () => CreatePage("", GuideExample.CreateForButton()),
        ["guide-page"] = () => CreatePage("", GuideExample.CreateForPage()),
    };

    private static readonly Dictionary<string, Func<Node>> Puzzles = new()
    {
        ["tile-heaps"] = static () => BoardLayoutsExample.Create(),
        ["blocks"] = () => CreatePage("", HolderExample.Create()),
        ["islands"] = static () => IslandsExample.Create(),
    };

    /// <summary>Parts of the game that no player gets to see at present.</summary>
    private static readonly Dictionary<string, Func<Node>> Unused = new()
    {
        ["canvases"] = () => CreatePage("Canvases", CanvasExample.Create()),
        ["fitting"] = () => CreatePage("Screens", FittingExample.Create()),
        ["capture"] = () => CreatePage("Captured", CaptureExample.Create()),
        ["blur"] = () => CreatePage("A blur", UnusedExamples.CreateBlur()),
        ["title"] = static () => UnusedExamples.CreateTitle(),
        ["busy"] = () => CreatePage("On its way", UnusedExamples.CreateLoadingSign()),
        ["turns"] = () => CreatePage("Buttons in turn", UnusedExamples.CreateAlternatingButtons()),
        ["gear"] = () => CreatePage("A gear that unfolds", UnusedExamples.CreateUnfoldingGear()),
        ["tray"] = () => CreatePage("", TrayExample.Create()),
        ["reward-marks"] = () => CreatePage("", OverlayExamples.CreateRewardIcons()),
        ["guide-cells"] = () => CreatePage("Squares of a lesson", UnusedExamples.CreateGuideCells()),
        ["older-win"] = () => CreatePage("", UnusedExamples.CreateWinCard()),
        ["older-settings"] = () => CreatePage("", UnusedExamples.CreateSettingsDialog()),
        ["share-screen"] = () => CreatePage("All that is seen", UnusedExamples.CreateShareDialog()),
        ["level-offer"] = () => CreatePage("", OfferExamples.CreateLevelOffer()),
        ["no-ads"] = () => CreatePage("Only for players with ads", OfferExamples.CreateNoAdsButton()),
        ["bees"] = () => CreatePage("", UnusedExamples.CreateBeeGuide()),
        ["half-hints"] = () => CreatePage("", OfferExamples.CreateHalfPriceHints()),
        ["attribution"] = () => CreatePage("", ToolExamples.CreateAttributionTool()),
        ["files"] = () => CreatePage("", ToolExamples.CreateFileTool()),
        ["long-list"] = () => CreatePage("", ToolExamples.CreateLongList()),
    };

    public static IReadOnlyList<(string Name, IReadOnlyDictionary<string, Func<Node>> Examples)> Groups { get; } =
    [
        ("Widgets", Widgets),
        ("Dialogs and lessons", Dialogs),
        ("Pieces of the puzzle games", Puzzles),
        ("What the game keeps ready and doesn't use", Unused),
    ];

    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = Groups.SelectMany(static group => group.Examples).ToDictionary();

    /// <summary>Puts an example on a background with a title.</summary>
    private static Panel CreatePage(string title, Node example) => new("Page")
    {
        Anchor = Anchor.Fill,
        Picture = "background/1_1",
        Fit = PictureFit.Cover,
        Children = [new Caption(title, Theme.Title, Theme.Blue) { Anchor = Anchor.Top, Y = -70 }, example],
    };
}
