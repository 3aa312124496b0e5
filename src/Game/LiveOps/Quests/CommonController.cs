using static Quillet.Game.Const;

namespace Quillet.Game;

/// <summary>Base class of the quest controllers. A controller overrides the methods for those player actions that its quests count.</summary>
public abstract class CommonController
{
    public virtual void Init() { }

    /// <summary>Counts something that the player has done. Calls the method for this type of action.</summary>
    public void AddItemNum(EventQuestType type, int amount)
    {
        switch (type)
        {
            case EventQuestType.COIN: EarnedCoins(amount); break;
            case EventQuestType.LEVEL: PassedLevel(); break;
            case EventQuestType.COMBO: MadeCombo(amount); break;
            case EventQuestType.SCORE: EarnedPoints(amount); break;
            case EventQuestType.BOUNS: FoundBonusWord(); break;
            case EventQuestType.INVITEDFRIENDS: InvitedFriends(amount); break;
            case EventQuestType.NORMAL_LEVEL: ReachedLevel(amount); break;
            case EventQuestType.BUTTERFLY_LEVEL: PassedGardenLevel(amount); break;
            case EventQuestType.USE_HINT1: UsedNormalHints(amount); break;
            case EventQuestType.USE_HINT2: UsedSpecificHints(amount); break;
            case EventQuestType.USE_HINT3: UsedMultiHints(amount); break;
            case EventQuestType.PAY_MONEY: PaidMoney(amount); break;
            case EventQuestType.BUY_COINS: BoughtCoins(amount); break;
            case EventQuestType.DAILY_STAR: EarnedDailyStars(amount); break;
        }
    }

    // ---- what the player has done ----

    public virtual void PassedLevel() { }

    /// <param name="combo">The length of the combo, as a <see cref="ComboTypeName"/>.</param>
    public virtual void MadeCombo(int combo) { }

    public virtual void FoundBonusWord() { }
    public virtual void EarnedCoins(int count) { }
    public virtual void InvitedFriends(int count) { }
    public virtual void EarnedPoints(int points) { }
    public virtual void ReachedLevel(int level) { }
    public virtual void PassedGardenLevel(int level) { }
    public virtual void UsedNormalHints(int count) { }
    public virtual void UsedSpecificHints(int count) { }
    public virtual void UsedMultiHints(int count) { }
    public virtual void PaidMoney(int cents) { }
    public virtual void BoughtCoins(int coins) { }
    public virtual void EarnedDailyStars(int stars) { }
}
