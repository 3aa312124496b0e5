namespace Quillet.Game;

public partial class BaseGame
{
    /// <summary>So many wrong words, and the player is shown that a video helps.</summary>
    private const int WrongWordsForATip = 3;
    private const float LastWordRepeat = 5, LastWordDelay = 1.7f, LastWordTime = 0.4f;

    private Coroutine? lastWordTimer, lastWordAni;

    public bool duringLastWordAnimation => lastWordAni is { IsDone: false };
    /// <summary>No level has it so far.</summary>
    public bool lastWordIsCoin => false;

    private bool m_forbiddenDicIconShow;
    private bool m_initedDicBtnStatus;

    /// <summary>Words came to the dictionary since it was last shown.</summary>
    public bool m_needReverseDicOrder { get; set; }

    /// <summary>Finds the words whose last letter was just shown.</summary>
    public void CheckNewFindWord()
    {
        newFindWordList.Clear();
        foreach (var word in wordList)
        {
            if (word.hasFind || !word.CheckHasFind()) continue;
            newFindWordList.Add(word);
            FindAWord(word.answer);
        }
    }

    /// <summary>Each of them counts, also those that came along with another.</summary>
    public void NewFindWordLateUpdateCor()
    {
        if (newFindWordList.Count == 0) return;
        Data.ScoreData.PlayerScore += newFindWordList.Count;
        _comboManager?.Combo(newFindWordList.Count);
    }

    private void Find(Word word)
    {
        Sound.instance?.Play(Sound.Others.Match, 1);
        Data.PlayerData.WordWrongTimes = 0;
        for (var i = 0; i < word.cellList.Count; i++)
        {
            word.cellList[i].AnswerAnimate(i);
            word.cellList[i].SetShown(i);
            cellShowTrans.Add(word.cellList[i].Node);
        }
        RightAnswer?.Invoke();
        NewFindCellOperation(word.cellList);
        ContinueLesson();
    }

    private void FindAgain(Word word)
    {
        Sound.instance?.Play(Sound.Others.Repeat, 1);
        word.ExistAnimation();
        ExistAnswer?.Invoke();
        TryShowWordLesson();
    }

    /// <summary>Whether it is a word at all, new or not: only others are wrong.</summary>
    protected bool CheckExtraWordAnswer(string word)
    {
        if (!Data.BonusData.IsExitInBonusWords(word)) return false;
        switch (ExtraWordController?.CheckIfWordHasFind(word))
        {
            case ExtraWordComponent.New:
                Sound.instance?.Play(Sound.Others.Match, 1);
                OnNewBonusWord(word);
                PerGameInitial.FindExtraWord();
                break;
            case ExtraWordComponent.AlreadyFound:
                Sound.instance?.Play(Sound.Others.Repeat, 1);
                ExistAnswer?.Invoke();
                break;
        }
        return true;
    }

    /// <summary>What the wheel makes of it.</summary>
    protected virtual void OnNewBonusWord(string word) { }

    // ---- lessons and help ----

    /// <summary>A word was found, so the lesson goes on.</summary>
    protected virtual void ContinueLesson() => PlayMode.Current.ContinueLesson(this);

    /// <summary>Whoever has yet to learn how a word is swiped is shown it once more.</summary>
    public bool TryShowWordLesson()
    {
        var lesson = PlayMode.Current.GetWordLesson(this);
        if (lesson == UserGuid.GuideType.None) return false;
        _userguid.InitUserGuide(lesson);
        return true;
    }

    /// <summary>Who finds nothing for a while is offered videos, and now and then a sale.</summary>
    private void OfferHelp(PlayerData player)
    {
        var wrong = player.WordWrongTimes;
        var config = Data.BusinessData.ConfigData;
        if (wrong >= config.ADsConfig?.GamePlayRewardVideoConfig?.WrongTimes) LevelMaster.instance.CheckTVButton_IgnoreCD();
        if (Ads?.WrongWordVideoIsAvailable() == true)
        {
            DialogController.instance?.ShowDialog(DialogType.WrongWordRewardVideoDialog);
            player.WrongWordVideoShowTimesOneLevel++;
        }
        if (int.TryParse(_iapStore?.SpecialOfferPopupWrongTime, out var times) && wrong == times)
            CommandBinder.DispatchBinding(GameEvent.SalePopup);
        if (wrong >= WrongWordsForATip && !player.WrongWordVideoTVTipShow && Ads?.GameVideoIsAvailable() == true
            && CanShowVideoTip)
        {
            player.WrongWordVideoTVTipShow = true;
            LevelMaster.instance.gameTV?.VideoGuidShow();
        }
    }

    // ---- the last word ----

    /// <summary>Points at the last word, again and again until it is found.</summary>
    public void CheckLastWord()
    {
        if (duringLastWordAnimation || FoundWordsCount() + 1 != wordList.Count) return;
        lastWordTimer?.Stop();
        lastWordTimer = After(LastWordRepeat, CheckLastWord);
        if (!_skillManager.specificHint.isActive) lastWordAni = StartCoroutine(LastWordAni(wordList.Find(static word => !word.hasFind)!.cellList));
    }

    public IEnumerator<Wait> LastWordAni(List<Cell> cellList)
    {
        yield return Wait.Seconds(LastWordDelay);
        if (!isLevelFinish) Sound.instance?.Play(Sound.Others.LastWord, 1);
        foreach (var cell in cellList)
        {
            yield return Wait.Seconds(LastWordTime / cellList.Count);
            if (!_skillManager.specificHint.isActive && !isLevelFinish) cell.DoSliderAnim();
        }
    }

    private void ForgetLastWord()
    {
        lastWordTimer?.Stop();
        lastWordAni?.Stop();
    }

    // ---- the dictionary's button ----

    /// <summary>Decides for the first time in a level whether the button shows.</summary>
    public void CheckDictionaryBtnShow()
    {
        m_initedDicBtnStatus = true;
        var needed = DictionaryButtonScript.DictionaryBtnNeedShow();
        if (!needed || !m_forbiddenDicIconShow) m_dicIcon?.Active = needed;
    }

    /// <summary>From now on the word can be looked up.</summary>
    public void FindAWord(string aWord)
    {
        var words = DictionaryButtonScript.m_curDicWords;
        if (!words.Contains(aWord)) words.Add(aWord);
        if (m_forbiddenDicIconShow || !m_initedDicBtnStatus) return;
        m_dicIcon?.Active = true;
        m_needReverseDicOrder = true;
    }
}
