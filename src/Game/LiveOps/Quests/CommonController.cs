using static Quillet.Game.Const;

namespace Quillet.Game;

/// <summary>Base class of the quest controllers. Each controller overrides the methods for the events that its quests count.</summary>
public abstract class CommonController
{
    public virtual void Init() { }

    /// <summary>Calls the method that belongs to <paramref name="type"/>.</summary>
    public void AddItemNum(EventQuestType type, int num)
    {
        switch (type)
        {
            case EventQuestType.COIN: EarnedCoins(num); break;
            case EventQuestType.LEVEL: PassedLevel(); break;
            case EventQuestType.COMBO: MadeCombo(num); break;
            case EventQuestType.SCORE: EarnedPoints(num); break;
            case EventQuestType.BOUNS: FoundBonusWord(); break;
            case EventQuestType.INVITEDFRIENDS: InvitedFriends(num); break;
            case EventQuestType.NORMAL_LEVEL: ReachedLevel(num); break;
            case EventQuestType.BUTTERFLY_LEVEL: PassedGardenLevel(num); break;
            case EventQuestType.USE_HINT1: UsedNormalHints(num); break;
            case EventQuestType.USE_HINT2: UsedSpecificHints(num); break;
            case EventQuestType.USE_HINT3: UsedMultiHints(num); break;
            case EventQuestType.PAY_MONEY: PaidMoney(num); break;
            case EventQuestType.BUY_COINS: BoughtCoins(num); break;
            case EventQuestType.DAILY_STAR: EarnedDailyStars(num); break;
        }
    }

    public virtual void PassedLevel() { }
    /// <param name="typeName">A <see cref="ComboTypeName"/>.</param>
    public virtual void MadeCombo(int typeName) { }
    public virtual void FoundBonusWord() { }
    public virtual void EarnedCoins(int coinCount) { }
    public virtual void InvitedFriends(int count) { }
    public virtual void EarnedPoints(int scoreCount) { }
    public virtual void ReachedLevel(int level) { }
    public virtual void PassedGardenLevel(int ButterFlyLevel) { }
    public virtual void UsedNormalHints(int Count) { }
    public virtual void UsedSpecificHints(int Count) { }
    public virtual void UsedMultiHints(int Count) { }
    public virtual void PaidMoney(int money) { }
    public virtual void BoughtCoins(int scoreCount) { }
    public virtual void EarnedDailyStars(int star) { }
}
