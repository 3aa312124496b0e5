using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Assigns the player to a segment by their purchases, their progress, and the advertising campaign that brought them to the game. In reports, texts
/// such as "pos1" name a place in this code.
/// </summary>
public sealed class SegmentAssignment
{
    // The segments of players who haven't paid
    private const string FreeTag = "user_free";
    private const string CampaignTag = Const.DefaultTag;
    private const string HighTag = "highiap";
    private const string SuperTag = "superhighiap";
    private const string LowTag = "lowcampaign";

    private bool hasReportedMissingCampaign;

    /// <summary>The name of the segment to which the player was last assigned.</summary>
    public string Tag
    {
        get;
        set
        {
            field = value;
            CPlayerPrefs.SetString(PrefKeys.Player_PlayerTag, value);
            CPlayerPrefs.Save();
        }
    } = CUtils.GetStringPlayerPrefs(PrefKeys.Player_PlayerTag, Segments.DefaultTag);

    /// <summary>Assigns a paying player to the segment whose range contains the amount spent. If ranges overlap, the last one applies.</summary>
    public void AssignBySpending(IronSourceData server, float spent)
    {
        foreach (var (name, range) in ParseEntries(server.BusinessTags))
        {
            if (range.Split(',') is not [var minText, var maxText, ..]) continue;
            var min = XUtils.ParseFloatOrNull(minText) ?? 0;
            var max = XUtils.ParseFloatOrNull(maxText) ?? 0;
            if (spent >= min && spent < max) ChangeTag(name);
        }
    }

    /// <summary>Assigns a player who hasn't paid to a segment: first by their advertising campaign, then by their progress.</summary>
    public void AssignWithoutSpending(IronSourceData server)
    {
        var hasServerConfig = Data.ProcessData.GetMainConfig;
        if (hasServerConfig)
        {
            AssignByCampaign(server.AppsflyerGroupIdsInHighIap, HighTag, "pos1");
            AssignByCampaign(server.AppsflyerGroupIdsInSuperHighIap, SuperTag, "pos2");
            AssignByCampaign(server.AppsflyerGroupIdsInLowCampaign, LowTag, "pos3");
        }
        if (!Data.AdData.IsHasConversionData)
        {
            // "The player's campaign isn't known yet"
            KeelLog.Log.Info("本地还没有获取appsflyer标签");
            ChangeTag(CampaignTag);
            if (!hasReportedMissingCampaign) ReportDataManager.AnlyTag("pos4");
            hasReportedMissingCampaign = true;
            return;
        }
        var next = GetTagOfCampaign(Data.AdData.ChannelConversion.ToLowerInvariant());
        if (next == FreeTag)
        {
            ChangeTag(next);
            ReportDataManager.AnlyTag("pos5");
            return;
        }
        if (Tag == FreeTag)
        {
            ReportDataManager.AnlyTag("pos6");
            return;
        }
        if (hasServerConfig) next = FindTagByProgress(server) ?? next;
        ChangeTag(next);
    }

    /// <summary>Returns the player's new segment if they have progressed far enough to leave the current one; otherwise null.</summary>
    private string? FindTagByProgress(IronSourceData server)
    {
        var freeConditions = Tag switch
        {
            LowTag => server.LowcampaignToFreeCondition,
            CampaignTag => server.CampaignToFreeCondition,
            _ => "",
        };
        if (IsAnyConditionMet(freeConditions))
        {
            ReportDataManager.AnlyTag("pos7");
            return FreeTag;
        }
        var campaignConditions = Tag switch
        {
            HighTag => server.HighiapToCampaign,
            SuperTag => server.SuperhighiapToCampaign,
            _ => "",
        };
        if (IsAnyConditionMet(campaignConditions))
        {
            ReportDataManager.AnlyTag("pos8");
            return CampaignTag;
        }
        return null;
    }

    /// <summary>Assigns the player to a segment if one of these advertising campaigns brought them to the game.</summary>
    /// <param name="channels">The ids or names of the campaigns, separated by commas.</param>
    private void AssignByCampaign(string channels, string segment, string position)
    {
        if (Data.AdData is not { ChannelGroupId: not "" and var id, ChannelConversion: not "" and var name }) return;
        if (!channels.Split(',', StringSplitOptions.RemoveEmptyEntries).Any(channel => channel == id || channel == name)) return;
        // "The player's segment is listed in the configuration"
        KeelLog.Log.Info("用户分组：直接在配置中" + segment);
        ChangeTag(segment);
        ReportDataManager.AnlyTag(position);
    }

    /// <summary>Returns the segment whose name is part of the campaign's name. Only checked once; later calls return the player's segment.</summary>
    private string GetTagOfCampaign(string campaignName)
    {
        if (UPlayerPrefs.GetBool(PrefKeys.PlayerTaggingTagByAppsflyer, false)) return Tag;
        UPlayerPrefs.SetBool(PrefKeys.PlayerTaggingTagByAppsflyer, true);
        // "superhighiap" is checked before "highiap", because it contains that name.
        (string Tag, string Position)[] segments = [(SuperTag, "tag1"), (HighTag, "tag2"), (LowTag, "tag3")];
        if (segments.FirstOrDefault(segment => campaignName.Contains(segment.Tag)) is ({ } found, var position))
        {
            ReportDataManager.AnlyTag(position);
            return found;
        }
        var isFreeCampaign = campaignName.Contains(FreeTag) && !campaignName.Contains(CampaignTag);
        return Tag == FreeTag || isFreeCampaign ? Tag : CampaignTag;
    }

    /// <summary>Whether the player meets at least one of the conditions, such as "level:70;installDays:3;openShopTimes:20;".</summary>
    private static bool IsAnyConditionMet(string conditions)
    {
        foreach (var (name, minimum) in ParseEntries(conditions))
        {
            double? current = name switch
            {
                "level" => Data.LevelData.CurrentAbsUnlockLevel,
                "installDays" => (Stage.Clock.Now - Data.PlayerData.InstallAppTime).TotalDays,
                "openShopTimes" => Data.PlayerData.OpenShopTimes,
                _ => null,
            };
            var requiredNumber = int.TryParse(minimum, out var number) ? number : 0;
            if (current is null || current < requiredNumber) continue;
            // "The player's level meets the condition for user_free"
            KeelLog.Log.Info("用户关卡满足userfree标签");
            return true;
        }
        return false;
    }

    /// <summary>
    /// Changes the player's segment. A change from <see cref="FreeTag"/> or <see cref="LowTag"/> back to <see cref="CampaignTag"/> is refused.
    /// </summary>
    private void ChangeTag(string newTag)
    {
        if (newTag == Tag) return;
        if (newTag == CampaignTag && Tag is FreeTag or LowTag) ReportDataManager.PlayerTagChange_wrong(Tag, newTag);
        else Tag = newTag;
    }

    private static IEnumerable<(string Name, string Value)> ParseEntries(string text) =>
        text.Split(';').Select(static entry => entry.Split(':')).Where(static entry => entry.Length > 1).Select(static entry => (entry[0], entry[1]));
}
