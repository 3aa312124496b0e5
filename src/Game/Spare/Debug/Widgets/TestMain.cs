/*
 * Keeps the names in itemNames and lets the list show them: CreateRow builds a row, and FillRow
 * writes an item into it and sets its two buttons. The buttons change itemNames first and then
 * tell the list, which must keep the same count and order.
 */
namespace Quillet.Game;

/// <summary>An example of <see cref="UIWarpContent"/>: a list whose items can be removed, and with buttons to insert others.</summary>
public sealed class TestMain : Component
{
    private const int InitialCount = 50, MaxNumber = 1000;

    /// <summary>The start of the first items' names, which means "Test:". It is translated for display.</summary>
    private const string NamePrefix = "测试:";

    private readonly List<string> itemNames = [];
    private readonly UIWarpContent list;

    public TestMain() => list = new()
    {
        Anchor = Anchor.Fill, Direction = ScrollDirection.Vertical, cellWidth = 560, cellHeight = 84, cellHeightSpace = 10,
        goItemPrefab = CreateRow, onInitializeItem = FillRow,
    };

    protected override void OnStart()
    {
        // The names must exist before Init, since FillRow reads them by index.
        for (var i = 0; i < InitialCount; i++) itemNames.Add(NamePrefix + Stage.Random.Between(1, MaxNumber));
        Node.Add(list);
        list.Init(itemNames.Count);
    }

    /// <summary>
    /// Assigning Click replaces the earlier handler, so a row that is filled again acts on its new
    /// index only.
    /// </summary>
    private void FillRow(Node row, int index)
    {
        // Inserted names lack the prefix and stay as they are.
        var name = itemNames[index].Replace(NamePrefix, LanguageManager.Get(NamePrefix));
        ((Label)row.Find("Text")!).Text = $"i:{index}_N:{name}";
        ((Button)row.Find("Add")!).Click = () =>
        {
            // In the last row, index + 1 equals the count, which Insert accepts as appending.
            itemNames.Insert(index + 1, "Insert" + Stage.Random.Between(1, MaxNumber));
            list.AddItem(index + 1);
        };
        ((Button)row.Find("Sub")!).Click = () =>
        {
            itemNames.RemoveAt(index);
            list.DelItem(index);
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
            CreateButton("Add", "ui/plus", Theme.Green, -110),
            CreateButton("Sub", "ui/minus", Theme.Coral, -44),
        ],
    };

    private static Button CreateButton(string name, Picture icon, Tone tone, float x) =>
        new() { Name = name, Picture = tone.Round, Icon = icon, IconSize = 22, Size = (58, 58), Anchor = Anchor.Right, X = x };
}
