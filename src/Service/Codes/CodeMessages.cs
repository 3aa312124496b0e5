namespace Quillet.Service;

/// <summary>The endpoints for e-mail addresses and bonus codes.</summary>
public static class CodePaths
{
    /// <summary>Stores the e-mail address that the player has entered.</summary>
    public const string SaveEmail = "/words/insert/userEmail";

    /// <summary>Called at each start of the game. Updates the amount of money that the player has spent, which is stored with the e-mail address.</summary>
    public const string UpdateLogin = "/words/insert/updateLogin";

    public const string ForgetEmail = "/words/insert/forgetEmail";

    /// <summary>Redeems a bonus code.</summary>
    public const string CheckCode = "/words/insert/checkCode";
}

/// <param name="money">How much money the player has spent so far.</param>
public sealed record SaveEmailRequest(string? email, string? deviceid, float money);

/// <param name="ticket">A random id for this bonus code. The game sends the same id again if it repeats the request after a lost response.</param>
public sealed record CheckCodeRequest(string? bonuscode, string? ticket);

/// <param name="code">200 if the bonus code was accepted.</param>
/// <param name="message">If the bonus code was rejected, the reason to show to the player.</param>
public sealed record CodeClaimGiftResponse(int code, string? message = null, CodeClaimGiftResponseData? data = null);

/// <param name="number">How many coins the bonus code gives the player.</param>
public sealed record CodeClaimGiftResponseData(string? type, string? bonusCode, int number);
