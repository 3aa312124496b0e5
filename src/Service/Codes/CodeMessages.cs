namespace Quillet.Service;

/// <summary>Where the game tells a player's e-mail address, and redeems bonus codes.</summary>
public static class CodePaths
{
    public const string SaveEmail = "/words/insert/userEmail", UpdateLogin = "/words/insert/updateLogin", ForgetEmail = "/words/insert/forgetEmail",
        CheckCode = "/words/insert/checkCode";
}

/// <param name="money">What the player has paid so far.</param>
public sealed record SaveEmailRequest(string? email, string? deviceid, float money);

/// <param name="ticket">Stays the same until the coins have arrived, so that a lost answer can be asked for again.</param>
public sealed record CheckCodeRequest(string? bonuscode, string? ticket);

/// <param name="code">200 if it works.</param>
/// <param name="message">Why not.</param>
public sealed record CodeClaimGiftResponse(int code, string? message = null, CodeClaimGiftResponseData? data = null);

/// <param name="number">Of coins.</param>
public sealed record CodeClaimGiftResponseData(string? type, string? bonusCode, int number);
