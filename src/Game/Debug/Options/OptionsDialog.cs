namespace Quillet.Game;

/// <summary>The testers' options page, which opens from the console. It shows all options of <see cref="SROptions"/>.</summary>
public sealed class OptionsDialog : Dialog
{
    private readonly List<OptionLine> lines = [];

    protected override Node CreateView()
    {
        var card = new TallCard("Options", Theme.Purple) { Close = ClickClose };
        foreach (var category in Option.All)
        {
            var categoryLines = category.Select(option => new OptionLine(option, Refresh)).ToArray();
            lines.AddRange(categoryLines);
            card.Rows.Add(new ToolGroup(LanguageManager.Get(category.Key)) { Children = [.. categoryLines] });
        }
        return card;
    }

    protected override void OnShown()
    {
        SROptions.Current.PropertyChanged += OnPropertyChanged;
        Refresh();
    }

    protected override void OnClosed() => TestLevel.ReloadMapIfChanged();

    protected override void OnDialogDestroy() => SROptions.Current.PropertyChanged -= OnPropertyChanged;

    private void OnPropertyChanged(object sender, string name) => lines.Find(line => line.Name == name)?.Refresh();

    /// <summary>Updates all lines, because changing one option can affect others.</summary>
    private void Refresh() => lines.ForEach(static line => line.Refresh());
}
