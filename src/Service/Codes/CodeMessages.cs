namespace Quillet.Service;

/// <summary>The endpoints for e-mail addresses and bonus codes.</summary>
public static class CodePaths
{
    /// <summary>Stores the address that the player has entered.</summary>
    public const string SaveEmail = "/words/insert/userEmail";

    /// <summary>Stores the same address again at each start of the game, with what the player has paid so far.</summary>
    public const string UpdateLogin = "/words/insert/updateLogin";

    public const string ForgetEmail = "/words/insert/forgetEmail";

    /// <summary>Redeems a bonus code.</summary>
    public const string CheckCode = "/words/insert/checkCode";
}

/// <param name="money">What the player has paid so far.</param>
public sealed record SaveEmailRequest(string? email, string? deviceid, float money);

/// <param name="ticket">Identifies this attempt. It stays the same until the coins have arrived, so the game can retry after a lost response.</param>
public sealed record CheckCodeRequest(string? bonuscode, string? ticket);

/// <param name="code">200 if the bonus code was accepted.</param>
/// <param name="message">Why it was rejected, as shown to the player.</param>
public sealed record CodeClaimGiftResponse(int code, string? message = null, CodeClaimGiftResponseData? data = null);

/// <param name="number">The number of coins.</param>
public sealed record CodeClaimGiftResponseData(string? type, string? bonusCode, int number);
