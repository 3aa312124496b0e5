using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>Reports which words players try. This helps the studio to design levels.</summary>
public static class BQAnalyse
{
    /// <summary>Reports the words that the player has tried in the current level.</summary>
    /// <param name="encryptedLetters">The letters that the level offers, encrypted.</param>
    public static void PostUserWordListData(List<string> wordList, string encryptedLetters)
    {
        var level = Data.LevelData;
        if (level.gameMode == LevelData.GameMode.Daily) return;
        var words = string.Join(',', wordList);
        KeelLog.Log.Info("wordN : " + words);
        if (CUtils.GetUserID() == "") CUtils.SetUserID(PlatformUtil.GetDeviceId());
        var row = new JObject
        {
            ["userid"] = CUtils.GetUserID(),
            ["version"] = PlatformUtil.GetVersionName(),
            ["levelNum"] = level.CurrentAbsLevel,
            ["levelType"] = $"{level.CurrentLevelType}",
            ["appid"] = Settings.PackageId,
            ["wordVersion"] = "",
            ["wordN"] = words,
            ["word"] = DESEncrypt.DesDecrypt(encryptedLetters),
        };
        AppFacade.Instance.GetDownloadManager.PostForm(Const.GetReportUrl("/words/insertwordlist"), [("row", row.ToString())],
            static (response, _) => KeelLog.Log.Info("Insert List:" + response),
            static error => Log.Info("Insert List:" + error),
            BQAnalyReport.TimeoutSeconds);
        KeelLog.Log.Info(row);
    }
}
