namespace Quillet.Service;

/// <summary>Where the game tells a player's e-mail address, and redeems bonus codes.</summary>
public static class CodePaths
{
    public const string Email = "/words/insert/userEmail", Start = "/words/insert/updateLogin", Forget = "/words/insert/forgetEmail",
        Check = "/words/insert/checkCode";
}

/// <param name="money">What the player has paid so far.</param>
public sealed record EmailRow(string? email, string? deviceid, float money);

/// <param name="ticket">Stays the same until the coins have arrived, so that a lost answer can be asked for again.</param>
public sealed record CodeRow(string? bonuscode, string? ticket);

/// <param name="code">200 if it works.</param>
/// <param name="message">Why not.</param>
public sealed record CodeClaimGiftResponse(int code, string? message = null, CodeClaimGiftResponseData? data = null);

/// <param name="number">Of coins.</param>
public sealed record CodeClaimGiftResponseData(string? type, string? bonusCode, int number);
