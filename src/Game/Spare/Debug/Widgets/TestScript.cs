namespace Quillet.Game;

/// <summary>Shows the content of the asset bundles to testers: the levels of a sub-world, its icon on the map, and lists of bonus words.</summary>
public sealed class TestScript : Component
{
    private const int MaxTextLength = 900;

    private readonly TextField world = CreateNumberField("0"), subworld = CreateNumberField("0"), bonusIndex = CreateNumberField("3");
    private readonly TextField iconworld = CreateNumberField("0"), iconsubworld = CreateNumberField("0"), versionInput = CreateNumberField("");
    private readonly Label textContent = new()
    {
        TextSize = 20, Font = Font.Medium, Color = Theme.Ink, Align = Align.Left, VerticalAlign = 1, Wrap = true,
        Size = (ToolGroup.ContentWidth, 420),
    };
    private readonly Panel icon = new("Icon") { Size = (150, 150), Active = false };

    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    /// <summary>Shows the version of the current bundles, or nothing if it isn't known.</summary>
    public void LoadVersionCode() => versionInput.Text = $"{AssetBundleInfo.Local?.version}";

    public void LoadAWordLib()
    {
        var name = $"level_{world.Text}_{subworld.Text}";
        Show($"{Data.OrNull()?.MapData?.WorldCount ?? 0}---{Assets.LoadLocalAsset<string>("level/" + name, name)}");
    }

    public void LoadAIcon()
    {
        var name = $"icon_{GetNumber(iconworld)}_{GetNumber(iconsubworld)}";
        if (Assets.LoadLocalAsset<Picture>("icons/" + name, name) is not { } picture) return;
        icon.Picture = picture;
        icon.Active = true;
    }

    public void LoadABonus() => Show(Assets.LoadLocalAsset<string>("extraword/" + bonusIndex.Text, bonusIndex.Text) ?? "");

    public void CloseButtonClick() => Node.Destroy();

    protected override void OnStart()
    {
        Node.Name = "DebugCanvas(Clone)";
        Node.Add(new ToolGroup("The game's own files")
        {
            Children = [
                CreateLine("Levels", LoadAWordLib, world, subworld), CreateLine("Sign", LoadAIcon, iconworld, iconsubworld),
                CreateLine("Bonus words", LoadABonus, bonusIndex), CreateLine("Version", LoadVersionCode, versionInput), icon, textContent,
                new Button(Theme.Coral, "Close", 26) { Picture = Theme.Coral.Small, Size = (200, 64), Click = CloseButtonClick },
            ],
        });
        LoadVersionCode();
    }

    private void Show(string text) => textContent.Text = text.Length > MaxTextLength ? text[..MaxTextLength] + "…" : text;

    /// <summary>Returns the number in a field, plus 1: icons are numbered from 1 on.</summary>
    private static int GetNumber(TextField field) => XUtils.TryParseInt(field.Text) + 1;

    private static TextField CreateNumberField(string text) => new() { Size = (96, 60), Text = text, Accepts = char.IsAsciiDigit, MaxLength = 4 };

    private static Row CreateLine(string name, Action load, params TextField[] fields) => new()
    {
        Width = ToolGroup.ContentWidth, FitHeight = true, Spacing = 12, Align = Anchor.Left,
        Children = [.. fields, new Button(Theme.Blue, name, 26) { Name = name, Picture = Theme.Blue.Small, Size = (210, 64), Click = load }],
    };
}
