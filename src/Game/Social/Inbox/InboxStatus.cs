namespace Quillet.Game;

/// <summary>What the map shows of the inbox: whether the player can open it, and the badge on its tab.</summary>
public static class InboxStatus
{
    /// <summary>The number of gifts and rewards that the player can collect.</summary>
    public static int Count => Data.FireBaseData.FriendGifts.Unclaimed.Count + Data.FireBaseData.giftList.Count + (InviteSuccessGift.IsAvailable ? 1 : 0);

    /// <summary>Whether the player has opened the inbox, or has unlocked it early. Stored, so that the inbox stays unlocked.</summary>
    public static bool HasSeenInbox
    {
        get => UPlayerPrefs.GetBool(PrefKeys.HasSeenInbox, false);
        set => UPlayerPrefs.SetBool(PrefKeys.HasSeenInbox, value);
    }

    /// <summary>
    /// The text on the inbox's tab: the number of gifts and rewards. If there are none and the player has never opened the inbox, the text shows how
    /// many coins the player gets for signing in.
    /// </summary>
    public static string BadgeText
    {
        get
        {
            if (Count > 0) return $"{Count}";
            return LoginRewardBadge.IsAvailable && !HasSeenInbox ? LoginRewardBadge.Text : "";
        }
    }

    /// <summary>
    /// Unlocks the inbox if the player has reached a certain level, can collect something, or has signed in to a service with other players, because
    /// the player finds friends in the inbox. Once unlocked, it stays unlocked. Returns whether the player can open the inbox.
    /// </summary>
    public static bool TryUnlock()
    {
        if (Data.LevelData.CurrentAbsUnlockLevel >= Const.InboxUnlockLevel || HasSeenInbox) return true;
        var canFindFriends = !ServiceConnection.IsLocal && AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
        if (Count == 0 && !canFindFriends) return false;
        HasSeenInbox = true;
        return true;
    }
}
