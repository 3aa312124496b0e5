namespace Quillet.Game;

public enum DialogType
{
    QuitDialog = 49,
}
