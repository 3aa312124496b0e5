namespace Quillet.Desktop;

/// <summary>Small examples by name. They are the place to look up how a screen is written.</summary>
internal static class Examples
{
    private static readonly Dictionary<string, Func<Node>> widgets = new()
    {
        ["buttons"] = () => Page("Buttons", ButtonExample.Make()),
        ["toggles"] = () => Page("Toggles", ToggleExample.Make()),
        ["sliders"] = () => Page("Sliders", SliderExample.Make()),
        ["text-field"] = () => Page("Text fields", TextFieldExample.Make()),
        ["labels"] = () => Page("Labels", LabelExample.Make()),
        ["panels"] = () => Page("Panels", PanelExample.Make()),
        ["masks"] = () => Page("Masks", MaskExample.Make()),
        ["lines"] = () => Page("Lines", LineExample.Make()),
        ["layouts"] = () => Page("Layouts", LayoutExample.Make()),
        ["scroll-list"] = () => Page("Scroll lists", ScrollListExample.Make()),
        ["pager"] = () => Page("Pages", PagerExample.Make()),
        ["input"] = () => Page("Input", InputExample.Make()),
        ["particles"] = () => Page("Particles", ParticleExample.Make()),
        ["tweens"] = () => Page("Tweens", TweenExample.Make()),
        ["clips"] = () => Page("Clips", ClipExample.Make()),
        ["solids"] = () => Page("Solids", SolidExample.Make()),
        ["bodies"] = () => Page("Bodies", BodyExample.Make()),
        ["heap"] = () => Page("A heap", HeapExample.Make()),
    };

    private static readonly Dictionary<string, Func<Node>> dialogs = new()
    {
        ["dialog"] = () => Page("", DialogExample.Make()),
        ["question"] = () => Page("", FrameExamples.Question()),
        ["rewards"] = () => Page("", FrameExamples.Plain()),
        ["list"] = () => Page("", FrameExamples.List()),
        ["wait"] = () => Page("", FrameExamples.Wait()),
        ["messages"] = () => Page("Messages", FrameExamples.Messages()),
        ["update"] = () => Page("", FrameExamples.Open(static () => new UpdateDialog())),
        ["our-page"] = () => Page("", FrameExamples.Open(static () => new WinParentVhildSuitDialog("https://example.org"))),
        ["help"] = () => Page("", HelpExample.Dialog()),
        ["help-pages"] = () => Page("Help", HelpExample.Pages()),
        ["guide"] = () => Page("", GuideExample.OnButton()),
        ["guide-page"] = () => Page("", GuideExample.OnPage()),
    };

    private static readonly Dictionary<string, Func<Node>> puzzles = new()
    {
        ["tile-heaps"] = static () => HeapsExample.Make(),
        ["blocks"] = () => Page("", HolderExample.Make()),
        ["islands"] = static () => IslandsExample.Make(),
    };

    private static readonly Dictionary<string, Func<Node>> ready = new()
    {
        ["canvases"] = () => Page("Canvases", CanvasExample.Make()),
        ["fitting"] = () => Page("Screens", FittingExample.Make()),
        ["capture"] = () => Page("Captured", CaptureExample.Make()),
        ["blur"] = () => Page("A blur", OlderExamples.Blur()),
        ["title"] = static () => OlderExamples.Title(),
        ["busy"] = () => Page("On its way", OlderExamples.Busy()),
        ["turns"] = () => Page("Buttons in turn", OlderExamples.Turns()),
        ["gear"] = () => Page("A gear that unfolds", OlderExamples.Gear()),
        ["tray"] = () => Page("", TrayExample.Make()),
        ["reward-marks"] = () => Page("", FrameExamples.Marks()),
        ["guide-cells"] = () => Page("Squares of a lesson", OlderExamples.GuideCells()),
        ["older-win"] = () => Page("", OlderExamples.Win()),
        ["older-settings"] = () => Page("", OlderExamples.Settings()),
        ["share-screen"] = () => Page("All that is seen", OlderExamples.ShareScreen()),
        ["level-offer"] = () => Page("", OfferExamples.InALevel()),
        ["no-ads"] = () => Page("Only for players with ads", OfferExamples.NoAds()),
        ["bees"] = () => Page("", OlderExamples.Bees()),
        ["half-hints"] = () => Page("", OfferExamples.HalfHints()),
        ["attribution"] = () => Page("", ToolExamples.Attribution()),
        ["files"] = () => Page("", ToolExamples.Files()),
        ["long-list"] = () => Page("", ToolExamples.LongList()),
    };

    public static IReadOnlyList<(string Name, IReadOnlyDictionary<string, Func<Node>> Examples)> Groups { get; } =
    [
        ("Widgets", widgets),
        ("Dialogs and lessons", dialogs),
        ("Pieces of the puzzle games", puzzles),
        ("What the game keeps ready and doesn't use", ready),
    ];

    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = Groups.SelectMany(static group => group.Examples).ToDictionary();

    /// <summary>What an example stands on.</summary>
    private static Panel Page(string title, Node example) => new("Page")
    {
        Anchor = Anchor.Fill,
        Picture = "background/1_1",
        Fit = PictureFit.Cover,
        Children = [new Caption(title, Theme.Title, Theme.Blue) { Anchor = Anchor.Top, Y = -70 }, example],
    };
}
