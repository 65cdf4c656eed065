/*
 * Loads a character from the server and makes it the active one, creates new ones, and turns
 * experience into levels. SelectCharacter runs its steps in order: load and parse, ready the team,
 * activate, ready the main stage, then refresh. Experience mirrors the quantity of the experience
 * item in the inventory; an InventoryChanged message compares the two, and a rise past a threshold
 * raises the level on the shared character and in the player's list before anyone is told. A
 * cancelled selection or creation and an unusable answer come back as null.
 */
using Google.Protobuf;
using Tidecall.Battle;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Creates and selects characters, and raises the active one's level as its experience grows.</summary>
public sealed class CharacterService(
    StateServiceContext context,
    InitializePlayerStateWithCharacter activate,
    SetSelectedCharacterId setSelectedCharacterId,
    ServerSyncCharacterClientDataStorage clientValues,
    TeamService teamService,
    MainStageService mainStageService,
    InventoryService inventoryService,
    EnemyService enemyService)
    : BaseStateService(context), IInitializable, IDisposable, IMessageReceiver<Message.State.InventoryChanged>
{
    /// <summary>The experience asked for a level beyond the last one.</summary>
    public const long Unreachable = long.MaxValue;

    /// <summary>Null until a character is selected.</summary>
    public CharacterState ActiveCharacter => Character;

    public bool NoCharacters => Player.CharacterSummaries.Count == 0;

    /// <summary>
    /// Holds the last seen quantity, to tell a real change from other inventory messages.
    /// </summary>
    public long Experience { get; private set; }

    /// <summary>The last one that the table of levels has a row for.</summary>
    public int LastLevel => Model.CharacterLevelsSorted is [.., var last] ? last.Level : 1;

    public bool IsAtLastLevel => Character.Level >= LastLevel;

    public void Initialize() => MessageHub.Subscribe(this);

    public void Dispose() => MessageHub.Unsubscribe(this);

    public async Task<CharacterState?> SelectCharacter(string id)
    {
        Logger.LogRelease(LogLevel.Log, $"SelectCharacter({id}) (CharacterId='{id}', PlayerId='{Player.Id}')");
        // Stored before the load, so the id stays selected even when the load fails.
        setSelectedCharacterId(id);
        try
        {
            if (await Load(id) is not { } character || !await teamService.EnsureReady())
                return null;
            // Comes before the rest because the refresh at the end reads Character.
            activate(character);
            await mainStageService.EnsureReady();
            await AwaitBriefly(enemyService.FetchServerEncounteredEnemies());
            // Takes the experience that came with the character, and raises the level at once if
            // that already suffices.
            RefreshDependentData();
            return character;
        }
        catch (OperationCanceledException)
        {
            Logger.LogRelease(LogLevel.Log, "SelectCharacter operation cancelled");
            return null;
        }
    }

    /// <summary>The new character is not selected yet.</summary>
    public async Task<CharacterState?> CreateCharacter(Gender gender, string name, CharacterClassEntry characterClass)
    {
        Logger.LogRelease(LogLevel.Log, $"CreateCharacter({gender}, {name}, {characterClass.Type})");
        var request = new AddCharacterRequest { Name = name, Gender = gender, ClassType = characterClass.Type };
        if (await RequestUnlessCancelled<AddCharacterReply>(request) is not { } reply)
            return null;
        // Only the id comes from the reply; everything else is built here from the request's
        // values and the settings.
        var character = CharacterState.CreateNew(reply.CharacterId, Player.Id, name, gender, characterClass.Type, Model);
        Player.CharacterSummaries.Add(CharacterHelper.GetCharacterSummary(character));
        return character;
    }

    public Task<CheckNameAvailabilityReply?> CheckNameAvailable(string name) =>
        RequestUnlessCancelled<CheckNameAvailabilityReply>(new CheckNameAvailabilityRequest { Name = name });

    /// <summary>The total experience at which the level is reached.</summary>
    public long GetExpNeededForLevel(int level) => level < 2 ? 0
        : level > LastLevel ? Unreachable
        : Model.CharacterLevelsSorted.ElementAtOrDefault(level - 2)?.NeededExpForNextLevel ?? Unreachable;

    /// <summary>From 0 to 1; the last level is always complete.</summary>
    public float GetLevelExperienceProgress(long experience, int level)
    {
        if (level >= LastLevel)
            return 1;
        // The row of level 1 holds the total needed for level 2, and so on. With totals of 100 and
        // 250 in the first two of three rows, 175 at level 2 is 75 of 150, thus 0.5.
        var (from, to) = (GetExpNeededForLevel(level), GetExpNeededForLevel(level + 1));
        // Equal bounds would divide by zero; the clamp holds experience outside the level's range.
        return from == to ? 0 : Math.Clamp(((float)experience - from) / (to - from), 0, 1);
    }

    public float GetCurrentLevelExperienceProgress() => GetLevelExperienceProgress(Experience, Character.Level);

    /// <summary>
    /// Zero or less means that a level-up is due; Unreachable at the last level ends the loop in
    /// LevelUp.
    /// </summary>
    public long GetRemainingExpNeededForLevelUp() =>
        IsAtLastLevel ? Unreachable : GetExpNeededForLevel(Character.Level + 1) - Experience;

    /// <summary>
    /// Takes the last row whose total is reached and adds one, or gives 1 when there is none, so
    /// the rows have to come in rising order. With totals of 100 and 250, 175 gives level 2 and 50
    /// gives level 1.
    /// </summary>
    public int GetLevelByExp(long experience) =>
        Math.Min(LastLevel,
            Model.GetAll<CharacterLevelEntry>().LastOrDefault(row => row.NeededExpForNextLevel <= experience)?.Level + 1 ?? 1);

    /// <summary>Null when no experience comes in, or at the last level.</summary>
    public TimeSpan? GetEstimatedLevelUpTime(MainStageService.AfkProductivityInfo productivity)
    {
        var perMinute = productivity.Productivity.GetValueOrDefault(Model.Settings.ExperienceItem);
        if (perMinute <= 0 || IsAtLastLevel)
            return null;
        // The cast keeps parts of a minute: 30 left at 60 a minute makes half a minute.
        return TimeSpan.FromMinutes((double)GetRemainingExpNeededForLevelUp() / perMinute);
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        RefreshDependentData();
        return MessageAction.Ignored;
    }

    private async Task<CharacterState?> Load(string id)
    {
        // The requests that follow carry no id and ask for whichever character is active on the
        // server, so this one goes first.
        if (await Request<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = id }) is null)
        {
            // Runs in the background, so the failure is returned without waiting for it.
            RefreshSummaries().Forget();
            return Fail($"Could not set active character to '{id}'");
        }

        if (await Request<GetCharacterReply>(new GetCharacterRequest()) is not { } reply)
            return Fail($"Could not receive active character information for character id '{id}'");
        if (Parse(id, reply.Data) is not { } character)
            return null;
        if (await Request<GetAllClientValuesReply>(new GetAllClientValuesRequest { Scope = ClientValueScope.Character }) is not { } values)
            return Fail($"Could not receive active character client storage information for character id '{id}'");
        // Left until the character has been parsed, so a failed load keeps the former values.
        clientValues.Init(values);
        return character;
    }

    /// <summary>The server may have refused a hero because the list that came at the login is wrong.</summary>
    private async Task RefreshSummaries()
    {
        // The same ids in the same order count as unchanged; other differences, such as a level,
        // are not looked at.
        if (await RequestInBackground<GetPlayerReply>(new GetPlayerRequest()) is not { } reply
            || reply.CharacterSummaries.Select(summary => summary.Id).SequenceEqual(Player.CharacterSummaries.Select(summary => summary.Id)))
            return;
        Player.CharacterSummaries.Clear();
        Player.CharacterSummaries.AddRange(reply.CharacterSummaries.Select(summary => summary.Parse(Model)));
        MessageHub.PublishMessage(new Message.State.CharacterSummariesChanged());
    }

    private CharacterState? Parse(string id, string json)
    {
        Logger.LogRelease(LogLevel.Log, $"getCharacterReply data is:\n{json}");
        try
        {
            using var timing = new PerformanceCheck("Parse character state");
            var character = Json.DeserializeObject<CharacterState>(json);
            var unknown = new UnknownItems(Model);
            // Goes before OnParsed, so that no slot is linked to an item about to be dropped.
            unknown.DropFrom(character);
            if (unknown.Any)
                Logger.LogRelease(LogLevel.Warning, $"The hero has unknown things, which are left out: {unknown}");
            character.OnParsed(Model);
            return character;
        }
        catch (Exception failure)
        {
            // A refusal has a panel of its own; here nobody else would tell the player.
            MessageHub.PublishMessage(new Message.Network.UnusableAnswer());
            return Fail($"Could not parse active character information for character id '{id}'. {failure}");
        }
    }

    private CharacterState? Fail(string reason)
    {
        Logger.LogRelease(LogLevel.Error, reason);
        return null;
    }

    private async Task<T?> RequestUnlessCancelled<T>(IMessage request) where T : class, IMessage
    {
        try
        {
            return await Request<T>(request);
        }
        catch (OperationCanceledException)
        {
            return null;
        }
    }

    private void RefreshDependentData()
    {
        var experience = inventoryService.GetQuantity(Model.Settings.ExperienceItem.Id);
        // Messages come for other changes of the inventory too; with the same experience there is
        // nothing to raise or announce.
        if (experience == Experience)
            return;
        Experience = experience;

        // Whoever hears of the experience shows it beside the level.
        var levelUp = GetRemainingExpNeededForLevelUp() <= 0 ? LevelUp() : null;
        MessageHub.PublishMessage(new Message.State.CharacterExperienceChanged());
        if (levelUp is null)
            return;
        // Goes out after the experience message, with the level already raised; the popup gets the
        // same object.
        MessageHub.PublishMessage(levelUp);
        MessageHub.PublishMessage(new Message.Ui.RequestShowPopup(ShowPopupRequest.For(SMItem.SMPopup.LevelUpPopup, levelUp)));
    }

    /// <summary>
    /// Stats are taken before the loop and again after it, so one message covers several levels.
    /// With totals of 100 and 250 and three levels, 260 experience takes level 1 to 3, where
    /// Unreachable stops the loop.
    /// </summary>
    private Message.State.CharacterLevelChanged LevelUp()
    {
        var (level, before) = (Character.Level, CharacterHelper.GetAllStats(Character, Model));
        while (GetRemainingExpNeededForLevelUp() <= 0)
            Character.Level++;
        // Nothing happens when the list has no such character.
        Player.CharacterSummaries.Find(summary => summary.Id == Character.Id)?.Level = Character.Level;
        var after = CharacterHelper.GetAllStats(Character, Model);
        return new Message.State.CharacterLevelChanged(level, Character.Level, before, after, Power(before), Power(after));

        long Power(Dictionary<StatType, int> stats) => CharacterHelper.GetPowerScore(stats, Model.StatPowers);
    }
}
