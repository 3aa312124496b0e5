namespace Quillet.Game;

/// <summary>An example of <see cref="UIWarpContent"/>: a list whose items can be removed, and with buttons to insert others.</summary>
public sealed class TestMain : Component
{
    private const int InitialCount = 50, MaxNumber = 1000;

    private readonly List<Item> listItem = [];
    private readonly UIWarpContent warpContent;

    public TestMain() => warpContent = new()
    {
        Anchor = Anchor.Fill, Arrangement = ScrollDirection.Vertical, cellWidth = 560, cellHeight = 84, cellHeightSpace = 10,
        goItemPrefab = CreateRow, onInitializeItem = onInitializeItem,
    };

    public int Count => listItem.Count;

    protected override void OnStart()
    {
        for (var i = 0; i < InitialCount; i++) listItem.Add(new("测试:" + Stage.Random.Between(1, MaxNumber)));
        Node.Add(warpContent);
        warpContent.Init(listItem.Count);
    }

    private void onInitializeItem(Node view, int index)
    {
        ((Label)view.Find("Text")!).Text = $"i:{index}_N:{listItem[index].Name.Replace("测试:", LanguageManager.Get("测试:"))}";
        ((Button)view.Find("Add")!).Click = () =>
        {
            listItem.Insert(index + 1, new("Insert" + Stage.Random.Between(1, MaxNumber)));
            warpContent.AddItem(index + 1);
        };
        ((Button)view.Find("Sub")!).Click = () =>
        {
            listItem.RemoveAt(index);
            warpContent.DelItem(index);
        };
    }

    private static Node CreateRow() => new Panel
    {
        Picture = "ui/panel-cream",
        Children = [
            new Label("Text")
            {
                TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left, Pivot = (0, 0.5f), X = 24, Size = (360, 50),
            },
            CreateButton("Add", "ui/plus", Theme.Green, -110), CreateButton("Sub", "ui/minus", Theme.Coral, -44),
        ],
    };

    private static Button CreateButton(string name, Picture icon, Tone tone, float x) =>
        new() { Name = name, Picture = tone.Round, Icon = icon, IconSize = 22, Size = (58, 58), Anchor = Anchor.Right, X = x };

    private sealed record Item(string Name);
}
