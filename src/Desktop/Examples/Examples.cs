namespace Quillet.Desktop;

/// <summary>A small example for each widget, by name. They are the place to look up how a screen is written.</summary>
internal static class Examples
{
    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = new Dictionary<string, Func<Node>>
    {
        ["buttons"] = () => Page("Buttons", ButtonExample.Make()),
        ["toggles"] = () => Page("Toggles", ToggleExample.Make()),
        ["sliders"] = () => Page("Sliders", SliderExample.Make()),
        ["text-field"] = () => Page("Text fields", TextFieldExample.Make()),
        ["scroll-list"] = () => Page("Scroll lists", ScrollListExample.Make()),
        ["pager"] = () => Page("Pages", PagerExample.Make()),
        ["canvases"] = () => Page("Canvases", CanvasExample.Make()),
        ["fitting"] = () => Page("Screens", FittingExample.Make()),
        ["layouts"] = () => Page("Layouts", LayoutExample.Make()),
        ["labels"] = () => Page("Labels", LabelExample.Make()),
        ["panels"] = () => Page("Panels", PanelExample.Make()),
        ["masks"] = () => Page("Masks", MaskExample.Make()),
        ["particles"] = () => Page("Particles", ParticleExample.Make()),
        ["solids"] = () => Page("Solids", SolidExample.Make()),
        ["bodies"] = () => Page("Bodies", BodyExample.Make()),
        ["heap"] = () => Page("A heap", HeapExample.Make()),
        ["tweens"] = () => Page("Tweens", TweenExample.Make()),
        ["clips"] = () => Page("Clips", ClipExample.Make()),
        ["capture"] = () => Page("Captured", CaptureExample.Make()),
        ["lines"] = () => Page("Lines", LineExample.Make()),
        ["input"] = () => Page("Input", InputExample.Make()),
        ["dialog"] = () => Page("", DialogExample.Make()),
        ["question"] = () => Page("", FrameExamples.Question()),
        ["rewards"] = () => Page("", FrameExamples.Plain()),
        ["reward-marks"] = () => Page("", FrameExamples.Marks()),
        ["list"] = () => Page("", FrameExamples.List()),
        ["wait"] = () => Page("", FrameExamples.Wait()),
        ["update"] = () => Page("", FrameExamples.Open(static () => new UpdateDialog())),
        ["heaps"] = static () => HeapsExample.Make(),
        ["holder"] = () => Page("", HolderExample.Make()),
        ["islands"] = static () => IslandsExample.Make(),
        ["help"] = () => Page("", HelpExample.Dialog()),
        ["help-pages"] = () => Page("Help", HelpExample.Pages()),
        ["guide"] = () => Page("", GuideExample.OnButton()),
        ["guide-page"] = () => Page("", GuideExample.OnPage()),
        ["our-page"] = () => Page("", FrameExamples.Open(static () => new WinParentVhildSuitDialog("https://example.org"))),
        ["attribution"] = () => Page("", ToolExamples.Attribution()),
        ["files"] = () => Page("", ToolExamples.Files()),
        ["long-list"] = () => Page("", ToolExamples.LongList()),
        ["older-win"] = () => Page("", OlderExamples.Win()),
        ["guide-cells"] = () => Page("Squares of a lesson", OlderExamples.GuideCells()),
        ["blur"] = () => Page("A blur", OlderExamples.Blur()),
        ["turns"] = () => Page("Buttons in turn", OlderExamples.Turns()),
        ["older-settings"] = () => Page("", OlderExamples.Settings()),
        ["gear"] = () => Page("A gear that unfolds", OlderExamples.Gear()),
        ["level-offer"] = () => Page("", OfferExamples.InALevel()),
        ["no-ads"] = () => Page("Only for players with ads", OfferExamples.NoAds()),
        ["half-hints"] = () => Page("", OfferExamples.HalfHints()),
        ["messages"] = () => Page("Messages", FrameExamples.Messages()),
    };

    /// <summary>What an example stands on.</summary>
    private static Panel Page(string title, Node example) => new("Page")
    {
        Anchor = Anchor.Fill,
        Picture = "background/1_1",
        Fit = PictureFit.Cover,
        Children = [new Caption(title, Theme.Title, Theme.Blue) { Anchor = Anchor.Top, Y = -70 }, example],
    };
}
