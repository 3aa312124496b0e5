namespace Quillet.Desktop;

/// <summary>The examples that the option <c>--show</c> opens by name. They show how to write widgets, dialogs and screens.</summary>
internal static class Examples
{
    private static readonly Dictionary<string, Func<Node>> Widgets = new()
    {
        ["buttons"] = OnPage("Buttons", ButtonExample.Create),
        ["toggles"] = OnPage("Toggles", ToggleExample.Create),
        ["sliders"] = OnPage("Sliders", SliderExample.Create),
        ["text-field"] = OnPage("Text fields", TextFieldExample.Create),
        ["labels"] = OnPage("Labels", LabelExample.Create),
        ["panels"] = OnPage("Panels", PanelExample.Create),
        ["masks"] = OnPage("Masks", MaskExample.Create),
        ["lines"] = OnPage("Lines", LineExample.Create),
        ["layouts"] = OnPage("Layouts", LayoutExample.Create),
        ["scroll-list"] = OnPage("Scroll lists", ScrollListExample.Create),
        ["pager"] = OnPage("Pages", PagerExample.Create),
        ["input"] = OnPage("Input", InputExample.Create),
        ["particles"] = OnPage("Particles", ParticleExample.Create),
        ["tweens"] = OnPage("Tweens", TweenExample.Create),
        ["clips"] = OnPage("Clips", ClipExample.Create),
        ["solids"] = OnPage("Solids", SolidExample.Create),
        ["bodies"] = OnPage("Bodies", BodyExample.Create),
        ["heap"] = OnPage("A heap", BowlExample.Create),
    };

    private static readonly Dictionary<string, Func<Node>> Dialogs = new()
    {
        ["dialog"] = OnPage("", DialogExample.Create),
        ["question"] = OnPage("", OverlayExamples.CreateQuestion),
        ["rewards"] = OnPage("", OverlayExamples.CreateDialogWithoutTitle),
        ["list"] = OnPage("", OverlayExamples.CreateDialogWithList),
        ["wait"] = OnPage("", OverlayExamples.CreateWaitDialog),
        ["messages"] = OnPage("Messages", OverlayExamples.CreateMessages),
        ["update"] = OnPage("", static () => OverlayExamples.CreateDialogPage(static () => new UpdateDialog())),
        ["our-page"] = OnPage("", static () => OverlayExamples.CreateDialogPage(static () => new WinParentVhildSuitDialog("https://example.org"))),
        ["help"] = OnPage("", HelpExample.CreateDialog),
        ["help-pages"] = OnPage("Help", HelpExample.CreatePages),
        ["guide"] = OnPage("", GuideExample.CreateForButton),
        ["guide-page"] = OnPage("", GuideExample.CreateForPage),
    };

    private static readonly Dictionary<string, Func<Node>> Puzzles = new()
    {
        ["tile-heaps"] = BoardLayoutsExample.Create,
        ["blocks"] = OnPage("", HolderExample.Create),
        ["islands"] = IslandsExample.Create,
    };

    /// <summary>Parts of the game that players can't see at present, because nothing opens them.</summary>
    private static readonly Dictionary<string, Func<Node>> Unused = new()
    {
        ["canvases"] = OnPage("Canvases", CanvasExample.Create),
        ["fitting"] = OnPage("Screens", FittingExample.Create),
        ["capture"] = OnPage("Captured", CaptureExample.Create),
        ["blur"] = OnPage("A blur", UnusedExamples.CreateBlur),
        ["title"] = UnusedExamples.CreateTitle,
        ["busy"] = OnPage("On its way", UnusedExamples.CreateLoadingSign),
        ["turns"] = OnPage("Buttons in turn", UnusedExamples.CreateAlternatingButtons),
        ["gear"] = OnPage("A gear that unfolds", UnusedExamples.CreateUnfoldingGear),
        ["tray"] = OnPage("", TrayExample.Create),
        ["reward-marks"] = OnPage("", OverlayExamples.CreateRewardIcons),
        ["guide-cells"] = OnPage("Squares of a lesson", TutorialCellsExample.Create),
        ["older-win"] = OnPage("", UnusedExamples.CreateWinCard),
        ["older-settings"] = OnPage("", UnusedExamples.CreateSettingsDialog),
        ["share-screen"] = OnPage("All that is seen", UnusedExamples.CreateShareDialog),
        ["level-offer"] = OnPage("", OfferExamples.CreateLevelOffer),
        ["no-ads"] = OnPage("Only for players with ads", OfferExamples.CreateNoAdsButton),
        ["bees"] = OnPage("", UnusedExamples.CreateBeeGuide),
        ["half-hints"] = OnPage("", OfferExamples.CreateHalfPriceHints),
        ["attribution"] = OnPage("", ToolExamples.CreateAttributionTool),
        ["files"] = OnPage("", ToolExamples.CreateFileTool),
        ["long-list"] = OnPage("", ToolExamples.CreateLongList),
    };

    public static IReadOnlyList<(string Name, IReadOnlyDictionary<string, Func<Node>> Examples)> Groups { get; } =
    [
        ("Widgets", Widgets),
        ("Dialogs and lessons", Dialogs),
        ("Pieces of the puzzle games", Puzzles),
        ("What the game keeps ready and doesn't use", Unused),
    ];

    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = Groups.SelectMany(static group => group.Examples).ToDictionary();

    private static Func<Node> OnPage(string title, Func<Node> createExample) => () => CreatePage(title, createExample());

    /// <summary>Returns a page with a title that contains the example.</summary>
    private static Panel CreatePage(string title, Node example) => new("Page")
    {
        Anchor = Anchor.Fill,
        Picture = "background/1_1",
        Fit = PictureFit.Cover,
        Children = [new Caption(title, Theme.Title, Theme.Blue) { Anchor = Anchor.Top, Y = -70 }, example],
    };
}
