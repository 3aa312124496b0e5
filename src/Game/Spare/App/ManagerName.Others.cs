namespace Quillet.Game;

// The names of managers that the game doesn't have.
public static partial class ManagerName
{
    public const string UpdateWordBankManager = nameof(UpdateWordBankManager);
    public const string SoundManager = nameof(SoundManager);
    public const string ActivitysManager = nameof(ActivitysManager);
    public const string AdjustManager = nameof(AdjustManager);
}
