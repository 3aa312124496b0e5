namespace Quillet.Game;

/// <summary>The options of <see cref="SROptions"/>, as they are now. Only the console leads here.</summary>
public sealed class OptionsDialog : Dialog
{
    private readonly List<OptionLine> lines = [];

    protected override Node CreateView()
    {
        var card = new TallCard("Options", Theme.Purple) { Close = ClickClose };
        foreach (var category in Option.All)
        {
            var made = category.Select(option => new OptionLine(option, Refresh)).ToArray();
            lines.AddRange(made);
            card.Rows.Add(new ToolGroup(LanguageManager.Get(category.Key)) { Children = [.. made] });
        }
        return card;
    }

    protected override void ReActive()
    {
        SROptions.Current.PropertyChanged += OnPropertyChanged;
        Refresh();
    }

    protected override void OnClosed() => TestLevel.ReloadMapIfChanged();

    protected override void OnDialogDestroy() => SROptions.Current.PropertyChanged -= OnPropertyChanged;

    private void OnPropertyChanged(object sender, string name) => lines.Find(line => line.Name == name)?.Refresh();

    /// <summary>One option can change what others show.</summary>
    private void Refresh() => lines.ForEach(static line => line.Refresh());
}
