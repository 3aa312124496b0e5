namespace Quillet.Game;

/// <summary>A list of fifty items, each of which can be taken out or get a neighbour: how a list of any length is used.</summary>
public sealed class TestMain : Component
{
    private const int Items = 50, Most = 1000;

    private readonly List<Item> listItem = [];
    private readonly UIWarpContent warpContent;

    public TestMain() => warpContent = new()
    {
        Anchor = Anchor.Fill, arrangement = ScrollDirection.Vertical, cellWidth = 560, cellHeight = 84, cellHeightSpace = 10,
        goItemPrefab = MakeRow, onInitializeItem = onInitializeItem,
    };

    public int Count => listItem.Count;

    protected override void OnStart()
    {
        for (var i = 0; i < Items; i++) listItem.Add(new("测试:" + Stage.Random.Between(1, Most)));
        Node.Add(warpContent);
        warpContent.Init(listItem.Count);
    }

    private void onInitializeItem(Node view, int index)
    {
        ((Label)view.Find("Text")!).Text = $"i:{index}_N:{listItem[index].Name.Replace("测试:", LanguageManager.Get("测试:"))}";
        ((Button)view.Find("Add")!).Click = () =>
        {
            listItem.Insert(index + 1, new("Insert" + Stage.Random.Between(1, Most)));
            warpContent.AddItem(index + 1);
        };
        ((Button)view.Find("Sub")!).Click = () =>
        {
            listItem.RemoveAt(index);
            warpContent.DelItem(index);
        };
    }

    private static Node MakeRow() => new Panel
    {
        Picture = "ui/panel-cream",
        Children = [
            new Label("Text")
            {
                TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left, Anchor = Anchor.Left, Pivot = (0, 0.5f), X = 24, Size = (360, 50),
            },
            Sign("Add", "ui/plus", Theme.Green, -110), Sign("Sub", "ui/minus", Theme.Coral, -44),
        ],
    };

    private static Button Sign(string name, Picture icon, Tone tone, float x) =>
        new() { Name = name, Picture = tone.Round, Icon = icon, IconSize = 22, Size = (58, 58), Anchor = Anchor.Right, X = x };

    private sealed record Item(string Name);
}
