namespace Quillet.Game;

/// <summary>What makes a dialog of each kind. <see cref="UnbuiltDialog"/> stands in for those that are missing here.</summary>
public static class DialogTemplates
{
    public static IReadOnlyDictionary<DialogType, Func<Dialog>> All { get; } = new Dictionary<DialogType, Func<Dialog>>
    {
        [DialogType.ExtraWord] = static () => new ExtraWordDialog(),
        [DialogType.BonusWordMissingDialog] = static () => new BonusWordMissingWordDialog(),
        [DialogType.WaitDialog] = static () => new WaitDialog(),
        [DialogType.QuitDialog] = static () => new QuitDialog(),
        [DialogType.BeeDialog] = static () => new BeeRewardVideoDialog(),
        [DialogType.BeeGuideDialog] = static () => new BeeGuideDialog(),
    };
}
