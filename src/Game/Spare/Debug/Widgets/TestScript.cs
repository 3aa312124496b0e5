namespace Quillet.Game;

/// <summary>Shows the content of the asset bundles to testers: the levels of a sub-world, its icon on the map, and lists of bonus words.</summary>
public sealed class TestScript : Component
{
    private const int MaxTextLength = 900;

    private readonly TextField worldField = CreateNumberField("0"), subWorldField = CreateNumberField("0");
    private readonly TextField iconWorldField = CreateNumberField("0"), iconSubWorldField = CreateNumberField("0");
    private readonly TextField wordLengthField = CreateNumberField("3"), versionField = CreateNumberField("");
    private readonly Label output = new()
    {
        TextSize = 20, Font = Font.Medium, Color = Theme.Ink, Align = Align.Left, VerticalAlign = 1, Wrap = true,
        Size = (ToolGroup.ContentWidth, 420),
    };
    private readonly Panel icon = new("Icon") { Size = (150, 150), Active = false };

    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    protected override void OnStart()
    {
        Node.Name = "DebugCanvas(Clone)";
        Node.Add(new ToolGroup("The game's own files")
        {
            Children = [
                CreateLine("Levels", ShowLevels, worldField, subWorldField),
                CreateLine("Sign", LoadAIcon, iconWorldField, iconSubWorldField),
                CreateLine("Bonus words", LoadABonus, wordLengthField),
                CreateLine("Version", ShowVersion, versionField),
                icon,
                output,
                new Button(Theme.Coral, "Close", 26) { Picture = Theme.Coral.Small, Size = (200, 64), Click = Close },
            ],
        });
        ShowVersion();
    }

    /// <summary>Shows the number of worlds, and the level file of a sub-world.</summary>
    private void ShowLevels()
    {
        var name = $"level_{worldField.Text}_{subWorldField.Text}";
        Show($"{Data.OrNull()?.MapData?.WorldCount ?? 0}---{Assets.LoadLocalAsset<string>("level/" + name, name)}");
    }

    /// <summary>Shows the icon of a sub-world on the map. If there is none, the previous one stays visible.</summary>
    public void LoadAIcon()
    {
        // Unlike levels, icons are numbered from 1 on.
        var name = $"icon_{XUtils.TryParseInt(iconWorldField.Text) + 1}_{XUtils.TryParseInt(iconSubWorldField.Text) + 1}";
        if (Assets.LoadLocalAsset<Picture>("icons/" + name, name) is not { } picture) return;
        icon.Picture = picture;
        icon.Active = true;
    }

    /// <summary>Shows the bonus words with a number of letters.</summary>
    public void LoadABonus()
    {
        var length = wordLengthField.Text;
        Show(Assets.LoadLocalAsset<string>("extraword/" + length, length) ?? "");
    }

    /// <summary>Shows the version of the current bundles, or nothing if it isn't known.</summary>
    private void ShowVersion() => versionField.Text = $"{AssetBundleInfo.Local?.version}";

    private void Close() => Node.Destroy();

    private void Show(string text) => output.Text = text.Length > MaxTextLength ? text[..MaxTextLength] + "…" : text;

    private static TextField CreateNumberField(string text) => new() { Size = (96, 60), Text = text, Accepts = char.IsAsciiDigit, MaxLength = 4 };

    private static Row CreateLine(string name, Action load, params TextField[] fields) => new()
    {
        Width = ToolGroup.ContentWidth, FitHeight = true, Spacing = 12, Align = Anchor.Left,
        Children = [.. fields, new Button(Theme.Blue, name, 26) { Name = name, Picture = Theme.Blue.Small, Size = (210, 64), Click = load }],
    };
}
