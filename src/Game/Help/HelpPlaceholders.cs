using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>Replaces names in braces on the help pages, such as "{game_version}", with facts about the player and the computer.</summary>
public sealed partial class HelpPlaceholders
{
    private readonly Dictionary<string, string> values = new()
    {
        ["device_id"] = PlatformUtil.GetDeviceId(),
        ["os_version"] = System.Runtime.InteropServices.RuntimeInformation.OSDescription,
        ["game_version"] = PlatformUtil.GetVersionName(),
        ["location"] = PlatformUtil.GetNativeCountry(),
        ["player_tag"] = Data.BusinessData.PlayerTag,
        ["player_gold"] = $"{Data.CurrencyData.CurrentBalance}",
        ["player_item_gold"] = $"{Data.SkillData.PropTotalcoin}",
        ["player_login_days"] = $"{PlayerInfoUtils.GetLoginContinueDay()}",
        ["player_level"] = $"{Data.LevelData.CurrentAbsUnlockLevel}",
        ["is_pay"] = Data.PlayerData.IsBuy ? "1" : "0",
    };

    /// <summary>Returns the text with all names replaced. Unknown names are removed.</summary>
    public string Fill(string text) => NameInBraces().Replace(text, match => values.GetValueOrDefault(match.Groups[1].Value, ""));

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex NameInBraces();
}
