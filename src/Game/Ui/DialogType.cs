namespace Quillet.Game;

public enum DialogType
{
    Shop = 1,
    rate = 5,
    QuitDialog = 49,
    OldRateDialog = 71,
    WrongWordRewardVideoDialog = 80,
    DictionaryDialog = 93,
}
