namespace Quillet.Game;

/// <summary>Shows what lies in the game's own bundles: a sub-world's levels, its sign on the map, a list of bonus words.</summary>
public sealed class TestScript : Component
{
    private const int LongestText = 900;

    private readonly TextField world = Number("0"), subworld = Number("0"), bonusIndex = Number("3"), iconworld = Number("0"),
        iconsubworld = Number("0"), versionInput = Number("");
    private readonly Label textContent = new()
    {
        TextSize = 20, Font = Font.Medium, Color = Theme.Ink, Align = Align.Left, VerticalAlign = 1, Wrap = true,
        Size = (ToolGroup.ContentWidth, 420),
    };
    private readonly Panel icon = new("Icon") { Size = (150, 150), Active = false };

    private static ResourceManager Assets => AppFacade.Instance.GetResourceManager;

    /// <summary>The number of the bundles that are used: those that were downloaded, or else those that ship. Empty when neither says one.</summary>
    public void LoadVersionCode() => versionInput.Text = $"{AssetBundleInfo.Local?.version}";

    public void LoadAWordLib()
    {
        var name = $"level_{world.Text}_{subworld.Text}";
        Show($"{Data.OrNull()?.MapData?.WorldCount ?? 0}---{Assets.LoadLocalAsset<string>("level/" + name, name)}");
    }

    public void LoadAIcon()
    {
        var name = $"icon_{Next(iconworld)}_{Next(iconsubworld)}";
        if (Assets.LoadLocalAsset<Picture>("icons/" + name, name) is { } found) (icon.Picture, icon.Active) = (found, true);
    }

    public void LoadABonus() => Show(Assets.LoadLocalAsset<string>("extraword/" + bonusIndex.Text, bonusIndex.Text) ?? "");

    public void CloseButtonClick() => Node.Destroy();

    protected override void OnStart()
    {
        Node.Name = "DebugCanvas(Clone)";
        Node.Add(new ToolGroup("The game's own files")
        {
            Children = [
                Line("Levels", LoadAWordLib, world, subworld), Line("Sign", LoadAIcon, iconworld, iconsubworld), Line("Bonus words", LoadABonus, bonusIndex),
                Line("Version", LoadVersionCode, versionInput), icon, textContent,
                new Button(Theme.Coral, "Close", 26) { Picture = Theme.Coral.Small, Size = (200, 64), Click = CloseButtonClick },
            ],
        });
        LoadVersionCode();
    }

    private void Show(string text) => textContent.Text = text.Length > LongestText ? text[..LongestText] + "…" : text;

    private static int Next(TextField field) => XUtils.TryParseInt(field.Text) + 1;

    private static TextField Number(string text) => new() { Size = (96, 60), Text = text, Accepts = char.IsAsciiDigit, MaxLength = 4 };

    private static Row Line(string name, Action load, params TextField[] fields) => new()
    {
        Width = ToolGroup.ContentWidth, FitHeight = true, Spacing = 12, Align = Anchor.Left,
        Children = [.. fields, new Button(Theme.Blue, name, 26) { Name = name, Picture = Theme.Blue.Small, Size = (210, 64), Click = load }],
    };
}
