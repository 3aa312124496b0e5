namespace Quillet.Game;

/// <summary>What the player was given and what they used up.</summary>
public sealed class PropStatisticsData : IData
{
    /// <summary>Where a reward comes from. Reports send the names.</summary>
    public enum RewardLocation
    {
        bonus_word, bonus_word_new, piggybank_free, piggybank_buy, coin_word, daily_sign, daily_game_win, daily_game_catch, butterfly_box,
        sub_world, fb_login, fb_invite, fb_rank, rate, input_email, code_exchange, bestowal, activity_coin, activity_level, activity_comb,
        activity_ranksend, activity_rankreward, activity_event, daily_quest, quest, buy, back_game, natureRecovery, coinRecovery,
        coinRebirth, game_rewarded_ad, wrong_word_ad, game_shop_ad, bonusword_ad, butterfly_game_ad, butterfly_buylife_ad, subworld_ad,
        lackcoin_ad, piggy_bank_ad, halloween_reward, halloween_buylife_ad, halloween_game_ad, ad_unknown, GuidReward, GuidUse, Wrong3TV,
        holiday_natureRecovery, holiday_coinRecovery, holiday_coinRebirth, tournament, EventsQuests, vezeridoraze_box, vezeridoraze_pigy,
        bee_ad, Tile_ad,
    }

    public void Initilize() { }

    public void AddReward(RewardLocation location, int hint1, int hint2, int hint3, int coin, int isInGame = 0, int level = 0, int Revive = 0) { }

    /// <summary>Whether the level brought any hints, and whether it used any up.</summary>
    public bool IsRewardInGame() => false;
    public bool IsConsumeInGame() => false;

    /// <summary>Begins the counts of a level.</summary>
    public void ResetInGameData() { }
}
