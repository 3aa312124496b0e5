using System.Runtime.InteropServices;

namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>Begins a mail to us with what we need to know about the game and the computer.</summary>
    public static void SendEmail() => SendEmail("");

    /// <param name="transferCode">Empty if the player has none.</param>
    public static void SendEmail(string transferCode)
    {
        var system = RuntimeInformation.OSDescription;
        if (system.IndexOf('/') is > 0 and var end) system = system[..end];
        var body = $"""







            ***Please don't delete the information below.***
            -----------------------------------------------
            UserId：{PlatformUtil.GetDeviceId()}
            Device：{RuntimeInformation.OSArchitecture}
            ADId:{PlatformUtil.GetAdId()}{(transferCode == "" ? "" : "\nCode:" + transferCode)}
            OS：{system}
            Version：{PlatformUtil.GetVersionName()}
            Language：{Stage.PlayerCulture.EnglishName} / {PlatformUtil.GetNativeCountry()}
            -----------------------------------------------
            ***Please don't delete the information above.***
            """;
        PlatformUtil.SendEmail("", body, Const.APP_EMAIL);
    }
}
