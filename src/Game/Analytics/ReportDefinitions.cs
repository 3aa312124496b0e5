using System.Collections.Frozen;

namespace Quillet.Game;

/// <summary>
/// Defines all reports of the game. Each line contains a report's name, then "once" if it is sent only once per player, then its services
/// ("Firebase+AppsFlyer") unless the table "EventFilter" decides that, and then its values in their order. <see cref="ReportField.Parse"/>
/// describes the values.
/// <list type="bullet">
/// <item>A line that begins with "@" names a group of values, which other lines can use.</item>
/// <item>"+" joins the names of two events that are sent with the same values. "␣" is a space at the end of a name.</item>
/// <item>A slash separates a variant with other values: for a kind of level, such as "butterfly" for gardens or "holidays" for Halloween nights,
/// or for a special case that the caller chooses, such as "gift".</item>
/// <item>A line that begins with a space continues the line before. "#" begins a comment.</item>
/// </list>
/// </summary>
internal static class ReportDefinitions
{
    /// <summary>
    /// The key is the whole first word, so callers pass "gh_level{0}" or
    /// "gameplay_btn_hint+game_btn_hint_all" unchanged. With the argument 7, "gh_level{0}" is sent
    /// as "gh_level7". Send tries the key with the current kind of level first; a variant such as
    /// "shop_popup/butterfly" replaces the plain definition completely, so it must repeat shared
    /// values. Lines are parsed from top to bottom, so a group must stand above its first use.
    /// Flags end at the first word with "=", so "once", "App" and services must come before the
    /// values. Changing the number in "{1}" means changing the callers' argument order too.
    /// </summary>
    public static readonly FrozenDictionary<string, ReportDefinition> Events = ReportDefinition.ParseAll("""
        @player adclass=segment remaincoins=coins remainhint=hints installdays=playDay onlinedays=loginDays groupid=shopGroup
        @have remaincoins=coins remainhint=hints installdays=playDay onlinedays=loginDays
        @butterfly butterFlyabslevel=unlockedGardenLevel leveltype='butterfly' butterFlyversion='0'
        @night abslevel=nightLevel holidays_turn=nightTurn leveltype='holidays'

        # The first steps of a new player
        Home_loaded_start once
        Home_loaded_end once
        Loadlevel1 once
        Level1_spell1 once
        Level1_spell2 once
        Level1pass_popup once
        Hint1_teach once
        Hint2_teach_choose
        Hint2_teach_use once
        Extraword_expain once
        Removeads_explain once
        Load_level13 once
        teach_tomap

        # Starts
        Firstopen once
        user_active abslevel=newestLevel usergroup=hasPaid adclass=segment hint_multiple=hintPrices random_ab=coinToss
        Max_Pay value=paid maxpay=paid
        player_shoped abslevel=newestLevel remaincoins=coins pay_interval_day=daysBetweenPayments
          Login_interval_day=daysBetweenLogins login_continue_day=loginDaysInRow lastday_passlevel=levelsLastDay
        player_not_shoped abslevel=newestLevel remaincoins=coins pay_interval_day=daysBetweenPayments
          Login_interval_day=daysBetweenLogins login_continue_day=loginDaysInRow lastday_passlevel=levelsLastDay
        PP_POPOUT Fabric
        syncdata_button_click
        datasync_sync_error error={0}
        datasync_update_error error={0}
        datasync_update_economic class={0} multiple={1}
        datasync_update_economic_error error={0}
        Fb_use_progress
        Fb_progresss_cloud FBLogin={0}
        Fb_progresss_local FBLogin={0}
        local_notice_send
        local_notice_click
        Backtogame
        twoDayRetention deviceId=device
        sevenDayRetention deviceId=device

        # Levels
        main_btn_play adclass=segment
        loading_level absLevel=newestLevel leveltype=levelKind adclass=segment
        loading_level/holidays absLevel=newestLevel leveltype=difficulty adclass=segment
        levelwin_popup abslevel={0} leveltype=difficulty adclass=segment
        ad_subworld_popup abs_subworld=subWorldIndex @player
        ad_subworld_next abs_subworld=subWorldIndex @player rewarded_shown={0}
        gh_level{0} Firebase+AppsFlyer
        gh_level{0}_win Firebase+AppsFlyer
        gameplay_btn_shop
        gameplay_btn_sort absLevel=newestLevel
        dic_btn abslevel=newestLevel

        # Hints: how the hint was paid for, how much of the level was solved, and the number of wrong words
        @hint multiple=hintPrices cost_type={0} percent={1} wrongtimes={2}
        gameplay_btn_hint+game_btn_hint_all absLevel=newestLevel cost_type={0} leveltype=difficulty multiple=hintPrices percent={1} wrongtimes={2}
        gameplay_btn_hint+game_btn_hint_all/butterfly @butterfly @hint
        gameplay_btn_hint+game_btn_hint_all/holidays @night @hint
        gameplay_btn_hint_specific absLevel=currentLevel multiple=hintPrices percent={0} wrongtimes={1} leveltype=difficulty
        gameplay_btn_hint_specific/butterfly butterFlyversion='0' percent={0} wrongtimes={1} leveltype='butterfly'
        gameplay_btn_hint_specific/holidays butterFlyversion='0' percent={0} wrongtimes={1} leveltype='butterfly'
        game_btn_hint_all absLevel=currentLevel leveltype=difficulty @hint
        game_btn_hint_all/butterfly @butterfly @hint
        game_btn_hint_all/holidays @butterfly @hint
        gameplay_btn_hint2_success absLevel=currentLevel leveltype=difficulty @hint
        gameplay_btn_hint2_success/butterfly butterFlyabslevel=openGardenLevel leveltype='butterfly' butterFlyversion='0' @hint
        gameplay_btn_hint2_success/holidays @night @hint
        gameplay_btn_hint_multi+game_btn_hint_all absLevel=currentLevel leveltype=difficulty multiLetter={4} @hint cost={3}
        gameplay_btn_hint_multi+game_btn_hint_all/butterfly @butterfly @hint cost={3}
        gameplay_btn_hint_multi+game_btn_hint_all/holidays @night @hint cost={3}
        gh_hint{0}_coin Firebase+AppsFlyer
        gh_offer_first Firebase+AppsFlyer
        gh_offer_first_win Firebase+AppsFlyer
        Firstnocoin abslevel=newestLevel

        # Videos: clicked, and watched
        @place abslevel=openWordLevel adclass=segment butterFlyabslevel=openGardenLevel @have groupid=shopGroup scene=scene
        @mistake abslevel=openWordLevel butterFlyabslevel=openGardenLevel adclass=segment @have groupid=shopGroup scene=scene
        @shop abslevel=openWordLevel adclass=segment butterFlyabslevel=openGardenLevel @have groupid=shopGroup adaddress=shopSource scene=scene
        @bank adslevel=newestLevel shoptype=shopReason adclass=segment
        ad_gameplay @place
        ad_gameplay_played @place
        ad_extraword_gameplay @place
        ad_extraword_played @place
        ad_lackcoin_gameplay @place
        ad_lackcoin_played @place
        ad_wrong_popup @mistake
        ad_wrong_close @mistake
        ad_wrong_played @mistake
        ad_wrong_complete @mistake
        ad_subworld_gameplay abs_subworld=subWorldIndex abslevel=newestLevel @player
        ad_subworld_played abs_subworld=subWorldIndex abslevel=newestLevel @player
        ad_addgem_popup @shop
        ad_addgem_close @shop
        ad_addgem @shop
        ad_addgem_played @shop
        ad_piggybank_click @bank
        ad_piggybank_played @bank
        video_complete abslevel=openWordLevel adclass=segment butterFlyabslevel=openGardenLevel @have adCount=videos scene=scene address={0}
        unityinitadlib
        InterstitialOfferConflict Fabric

        # Gardens
        teach_butterFly_btn_OK
        teach_butterFly_btn_join
        teach_leave_butterFly
        UserGuide_ReduceLife_Got
        UserGuide_BuyLife_Got
        @garden abslevel=gardenLevelIndex version='0'
        butterFlyPlaybutton @garden
        butterFlywin_popup @garden moves={0} losepopup={1}
        butterFlycomeback_popup @garden
        butterFlycomebacksuccess @garden comebackSuccess={0}
        butterFlylose_popup @garden butterFly={0}
        ad_butterfly_close butterFlyabslevel=newestGardenLevel @have adclass=segment groupid=shopGroup
        ad_butterfly_life adclass=segment butterFlyabslevel=newestGardenLevel @have groupid=shopGroup
        ad_butterflylife_played adclass=segment butterFlyabslevel=newestGardenLevel @have groupid=shopGroup
        ad_butterfly_gameplay adclass=segment butterFlyabslevel=openGardenLevel @have groupid=shopGroup
        ad_butterfly_played adclass=segment butterFlyabslevel=openGardenLevel @have groupid=shopGroup

        FinishReduceMovesGuide
        FinishButterflyTargetGuide
        FinishButterflyHint
        FinishButterflyCombo
        ButterflyFinishShow
        ButterflyFinishHow

        # Halloween nights. Whether their levels were won is reported in the table LevelPass only.
        @holidays holidays_level=nightLevelsWon holidays_turn=nightTurnsWon data=serverTime @have adclass=segment groupid=shopGroup
        Halloween_firstopen abslevel=newestLevel butterFlyabslevel=gardenLevelIndex
        Halloween_sidebar
        Halloween_reward_tips
        Halloween_introduction_tips
        ad_holidayslife_popup holidays_level=nightLevel holidays_turn=nightTurn data=serverTime @have adclass=segment rewarded_shown={0} groupid=shopGroup
        ad_holidays_close @holidays
        ad_holidays_life @holidays
        ad_holidayslife_played @holidays
        ad_holidays_gameplay @holidays
        ad_holidays_played @holidays
        HolidyaLogicCheck HolidyaLogicCheck={0}

        # The shop
        @cell campaign={0} storeId={1} productId={2}
        @offer abslevel=newestLevel tag=segment storeid=shopGroup productId={0}
        shop_popup leveltype='normal' absLevel=newestLevel version='' remaincoins=coins remainhint=hints usertype=segment source={0}
        shop_popup/butterfly leveltype='butterfly' butterFlyabslevel=openGardenLevel butterFlyversion='0'
          remaincoins=coins remainhint=hints usertype=segment source={0}
        shop_close abslevel=openWordLevel butterFlyabslevel=openGardenLevel usertype=segment remaincoins=coins remainhint=hints
          video_watchstatus={1} video_fill={2} Source={0}
        shop_loading urlstate={0} textstate={1}
        shop_open_init
        shop_btn_click @cell
        shop_btn_click/gift campaign={0} purchaseType={1} productId={2} storeId={3} offerId={4} remainTime={5}
        shop_btn_{0}
        shop_offer_btn_click␣ @cell
        shop_offer_btn_click␣/gift @cell purchaseType={3} offerId={4} remainTime={5}
        specialoffer_btn_click @cell
        specialoffer_btn_click/gift Facebook+Flurry+Fabric @cell offerId={3} remainTime={4}
        specialoffer_popup @cell scene=scene
        rev_gift Facebook+Flurry+Fabric campaign={0} storeid={1} giftid={2} purchasertype={3}
        Subscription_Popup @offer
        Subscription_Shop_Click @offer
        Subscription_Activity_Click @offer
        Subscription_Success position={1} @offer

        # Activities and quests
        playerJoinActivity id={0}
        Activity_gameplay_played type={0}
        PlayerFinishQuests itemID={0}
        PlayerFinishDailyQuests1 argment={0}
        PlayerFinishActivity_{0} gear={1}
        Map_Activity_buttun type={0}
        Activity_Map_GO type={0}

        # Gifts
        piggybank_popup content={0} abslevel=newestLevel
        piggybank_success content={0} popuptimes={1}
        piggybank_obtain abslevel=newestLevel Round={0} tag=segment Times={1}
        pippybank_free tag={0} times={1}
        main_dailygift_popup
        main_dailygift_click Type={0}
        dailypopup␣
        fb_btn_inbox
        MailSubmit
        Mail_Popup abslevel=newestLevel

        # Friends, ranks and ratings
        fb_btn_login
        fb_loginseccess
        gh_fb_first Firebase+AppsFlyer
        FB_firstlogin_gift
        fb_friendlist_popup
        fb_btn_send
        fb_invite_sent count={0}
        FB_total_gift person={0}
        fb_btn_share type={0}
        fb_btn_rank
        game_rank_popup
        game_rank_reward type={0} num={1}
        Player_Rank_GiveGift progress={0}
        Player_Rank_GiveGift_error info={0}
        rate_popup user_type=segment
        rate_click user_type=segment
        Ratepopup_close once user_type=segment

        # The daily puzzle
        playchallenge date={0}
        challengewin date={0} star={1}

        # The tournament
        Tournament_btn_click Location={0} Abslevel=newestLevel
        Tournament_btn_click/claim Rank={0} Abslevel=newestLevel
        test_weekrank_reset Fabric reason={0} time=minuteUtc hour=hourUtc
        test_weekrank_end Fabric reason={0} time=minuteUtc hour=hourUtc

        # Postcards
        test_goldpig_over Fabric endtime={0}

        # Loading the configuration, and segments
        request_business_start pos={0}
        request_business_success
        request_business_fail pos={0}
        request_business_timeout pos={0}
        request_business_timeout_back pos={0}
        use_business_cache
        PlayerLoadMainURLFailed Fabric
        player_type_change from={0} to={1} all={2} all_install={3} all_login={4}
        player_type_change_wrong from={0} to={1}
        PlayerCostMoneyErrorReport numb1={0} numb2={1}
        uac_users platform='Android' appVersion=version compaignId={0}
        PostBIOk type={0}
        PostBIError type={0}

        # For the social service's SDK. It reports each start itself, as fb_mobile_activate_app.
        fb_mobile_complete_registration App
        fb_mobile_tutorial_completion App
        fb_mobile_level_achieved App fb_level={0}
        fb_mobile_achievement_unlocked App fb_description={0}
        fb_mobile_add_to_wishlist App
        fb_mobile_content_view App
        fb_mobile_purchase App amount={0}

        # Unexpected states
        action_change_position pos={0}
        PlayerException info={0}
        PlayerExceptionType info={0}
        PlayerTimeUnReach
        currency_error Fabric coin_cprefs={0} coin_uprefs={1}
        unlockword_error Fabric unlock_cprefs={0} unlock_uprefs={1}
        unlocksubword_error Fabric unlock_cprefs={0} unlock_uprefs={1}
        unlocklevel_error Fabric unlock_cprefs={0} unlock_uprefs={1}
        DeviceIdException Fabric

        # These events can't happen in this edition, so they aren't defined:
        # - PP_AGREE, InitLocalNotification, main_btn_share: these buttons don't exist.
        # - ad_extraword_popup, ad_extraword_claim: bonus words have no box.
        # - languageMayBeError: there is only one language.
        # - ad_organicuser_type, ad_channel_type, ad_classtype, unity_onRewardedVideoAvailabilityChanged: there is no ad library.
        # - AssetBundleManagerFailed, GameLibFailed, GameLibLoadFailed, PlayerWordLoadError, query_db_error, PlaySceneEmpty,
        #   PlayerGoToSceneWith1Progress, MultiHint_Error, QuestInsertOutRange, level_time, combo, PlayerWordGroup_...: no code raises them.
        """);

    /// <summary>The rows that are sent to the studio's report tables. In these rows, numbers and texts are different types.</summary>
    public static readonly FrozenDictionary<string, ReportDefinition> Tables = ReportDefinition.ParseAll("""
        getreward_new userid=device version=version levelNum=openLevel sceneName=place userType=segment
          getBuyLife={0} getRebirth={1} getHint1={2} getHint2={3} getHint3={4} getCoin={5} source={6} buyItem={7} money={8} payType={9}
        HintConsumeNew userid=device version=version levelNum=openLevel sceneName=place userType=segment wordVersion=''
          leftCoin=coins lefthint1=normalHints lefthint2=specificHints lefthint3=multiHints endurance=wrongWords
          CheckoutSchedule={0} spendCoin={1} hintType={2} butterflySchedule={3} DiscountNum={4}
        CoinConsumeNew userid=device version=version levelNum=openLevel:text sceneName=place userType=segment coinItem={0} leftCoin=coins:text
        # One row for each level that was won, lost or left
        LevelPass userid=device sceneName=place levelNum=openLevel version=version userType=segment wordVersion=''
          leftCoin=coins:text lefthint1=normalHints lefthint2=specificHints lefthint3=multiHints
          CustomsState={0} playTimes={1} bonusWord={2} Conjunction={3} leftMove={4} leftbutterfly={5} leftExpectPig=pigsAhead leftpig=pigsInBar
        UserActiveNEW userid=device version=version userType=segment normalLevel=currentLevel fbLand=signedIn butterflyLevel=gardenLevelsWon appsflyer_id=''
        FbBaseData userid=device id={0} name={1} email=none gender=none birthday=none install_type=none link=none age_range='null'
        UserTagChange userid=device version=version userType=segment shopAB=shopGroup butterflyAB=gardenGroup Dynamic='none'
          itemAB=priceGroup pushAB=pushGroup
        BaseData userid=device appid={0} region={1} phoneModel='desktop' systemLanguage={2} InstallationChannel={3} CampaignId={4} ChannelType={5}
          phoneSystem=system oldUserid=device installTime={6} Channel={7} firstVersion={8}
        UserPool user_id=device user_id_new='' channel_id={0} campaign_id={1} campaign_name={2} ad_id={3} adgroup_id={4} adset_id={5} site_id={6}
          install_time={7} country_id={8} app_version=version device_type='android' device_mode='desktop' os_version=system package_id={9} is_new={10}
        InitialValue userid=device userType=segment leftCoin=coins lefthit1=normalHints lefthit2=specificHints lefthit3=multiHints
        remind_success table='remind_success' version=version userid=device remindType={0} userType=segment offlineTime={1} level=openLevel
          lefthint1=normalHints lefthint2=specificHints lefthint3=multiHints leftCoin=coins
        InternalPush table='InternalPush' userid=device version=version clickType={0} displayType={1} resourcesid={2}
          levelNum=newestLevel installdays=daysSinceInstall
          userType=segment leftCoin=coins lefthint1=normalHints lefthint2=specificHints lefthint3=multiHints
        DataSyncRecord userid={0} FbId={1} unlockedWorld={2} unlockedSubWorld={3} unlockedLevel={4} butterflySubworldUnlockLevel={5} butterflyClaimedBox={6}
          dailySignClaimCount={7} lastDailySignClaimDate={8} dailySignRound=-1 dailySignRoundData='' multiHintUnlock={9} userScore={10} dailyChallengeStars={11}
          userType={12} PurchaseRecord={13} leftCoin={14} lefthint1={15} lefthint2={16} lefthint3={17} dynamicLevelEnableGroup={18} economicConfigData={19}
          shopRandId={20} action={21}
        TransferLogin adid='' userid=device code=transferCode removead=boughtNoAds
        TransferShow adid='' userid=device code=transferCode removead=boughtNoAds position=transferPlace type={0} step=transferStep:text
          dialogType=transferState:text
        RewardADFunnel user_id=device event_time=timeUtc app_version=version device_type='android' device_mode='desktop' os_version=system
          classiclevel_position=currentLevel actiontiming={0}
        notificationPop version=version userid=device type={1} userType=segment notificationType={0} level=currentLevel
        tournamentEnd table='tournamentEnd' userid={0} rank={1} star={2} rankId={3} roomid={4} version=version appid={5} rankType={6}
        2ndquests version=version userid=device userType=segment mainLevel=currentLevel levelQuests={0} starsQuests={1} hint2Quests={2} hint3Quests={3}
          dollerQuests={4} leftCoin=coins lefthint1=normalHints lefthint2=specificHints lefthint3=multiHints
        Comment table='Comment' stars={0} version=version userType=segment comment={1}
        BonusWord table='BonusWord' word={0} level=openLevel:text gameMode=place

        # The puzzle games: the player, the event, and the remaining props
        @tiles userIDGroup=idGroup userid=device version=version userType=segment eventId=tileWeek levelType=tileGame
        @place leftCoin=coins LeftLife=prop19001 LastCheckPointLevel=tileCheckpoint MaxReachLevel=tileNewest
        @left leftTileRecall=prop19002 leftTileMagnet=prop19003 leftTileShuffle=prop19004 leftTileRay=prop19006 leftTileFreezer=prop19007
          leftTileBlitz=prop19008 leftTileRecallNew=prop19009 leftTileMagnetNew=prop19010 leftTileHint=prop19011 leftTile3dMagnet=prop19020
          leftTile3dRecall=prop19021 leftTile3dShuffle=prop19022 leftTile3dFreezer=prop19023 leftBlockRotate=prop19025 leftBlockShuffle=prop19024
          leftBlockClear=prop19026
        Tile_GetReward @tiles levelNum=tileLevel @place spendCoin={0} sceneName={1} source={2} RewardId={3} RewardCount={4} @left
        Tile_LevelEntry @tiles levelNum=tileLevel @place isReplay={0} @left
        Tile_LevelPass @tiles levelNum=tileLevel @place playTime={0} isReplay={1} playOnTimes={2} clickNum={3} @left
        Tile_LevelLosePopup @tiles levelNum={0} leftCoin=coins LeftLife=heartsBefore LastCheckPointLevel=tileCheckpoint MaxReachLevel=tileNewest
          playTime={1} isReplay={2} clickNum={3} leftTile={4} @left
        Tile_LevelChoose @tiles levelNum={0} @place isChooseReplay={1} isReplay={2} spendCoin={3} @left
        Tile_HintConsume @tiles levelNum=tileLevel @place HintId={0} @left
        """);
}
