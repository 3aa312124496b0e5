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
            case EventQuestType.COIN: GetCoin(num); break;
            case EventQuestType.LEVEL: PassedLevel(); break;
            case EventQuestType.COMBO: FinishAcombo(num); break;
            case EventQuestType.SCORE: GetScore(num); break;
            case EventQuestType.BOUNS: GetBonus(); break;
            case EventQuestType.INVITEDFRIENDS: InviteFriend(num); break;
            case EventQuestType.NORMAL_LEVEL: NormalLevel(num); break;
            case EventQuestType.BUTTERFLY_LEVEL: ButterFlyLevel(num); break;
            case EventQuestType.USE_HINT1: UseHint1(num); break;
            case EventQuestType.USE_HINT2: UseHint2(num); break;
            case EventQuestType.USE_HINT3: UseHint3(num); break;
            case EventQuestType.PAY_MONEY: PayMoney(num); break;
            case EventQuestType.BUY_COINS: BuyCoins(num); break;
            case EventQuestType.DAILY_STAR: DaliyStar(num); break;
        }
    }

    public virtual void PassedLevel() { }
    /// <param name="typeName">A <see cref="ComboTypeName"/>.</param>
    public virtual void FinishAcombo(int typeName) { }
    public virtual void GetBonus() { }
    public virtual void GetCoin(int coinCount) { }
    public virtual void InviteFriend(int count) { }
    public virtual void GetScore(int scoreCount) { }
    public virtual void NormalLevel(int level) { }
    public virtual void ButterFlyLevel(int ButterFlyLevel) { }
    public virtual void UseHint1(int Count) { }
    public virtual void UseHint2(int Count) { }
    public virtual void UseHint3(int Count) { }
    public virtual void PayMoney(int money) { }
    public virtual void BuyCoins(int scoreCount) { }
    public virtual void DaliyStar(int star) { }
}
