namespace Quillet.Game;

/// <summary>The reports of what happens in the game. Until there is somewhere to send them, none is made.</summary>
public sealed class ReportDataManager : Component
{
    public static void PlayTime(bool paused) { }
    public static void Logintimes() { }
    public static void PostUseExceptoin_new(string message, string stackTrace) { }
    public static void PlayerDailyGetStone() { }
    public static void CurrencyError(string coin1, string coin2) { }
    public static void ShopRemainCoins(int coins) { }
}
