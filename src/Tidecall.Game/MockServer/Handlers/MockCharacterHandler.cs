/*
 * Creates characters, makes one of them active and pays it for the time it was away. A new
 * character is just added to the server's list; it takes a SetActiveCharacterRequest to play it.
 * That request also sets the voyage going, corrects times that lie in the future and, after a long
 * enough absence, calls RewardAbsence, which leaves a reward pending in the backpack.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockCharacterHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<AddCharacterRequest>, IMockRequestHandler<SetActiveCharacterRequest>,
    IMockRequestHandler<GetCharacterRequest>, IMockRequestHandler<CheckNameAvailabilityRequest>
{
    /// <summary>
    /// Paid for each absence, however long it lasted.
    /// </summary>
    private const int IdleCoins = 77, IdleExperience = 33;

    /// <summary>Who is back sooner has not been away.</summary>
    private static readonly TimeSpan ShortestAbsence = TimeSpan.FromMinutes(1);

    public IMessage Handle(AddCharacterRequest request)
    {
        if (request.Name.Length > Model.Settings.MaxCharNameLength)
            return InvalidArgument("Invalid name");

        var id = MockIds.New(MockCrew.HeroIdPrefix);
        Server.Characters.Add(CharacterState.CreateNew(id, Player.Id, request.Name, request.Gender, request.ClassType, Model));
        Server.UpdateCharactersSummary(Player, Model);
        return new AddCharacterReply { CharacterId = id };
    }

    public IMessage Handle(SetActiveCharacterRequest request)
    {
        if (Server.Characters.Find(character => character.Id == request.CharacterId) is not { } chosen)
            return InvalidArgument($"There is no character {request.CharacterId}");

        Player.Character = chosen;
        Server.SetSail(Character, Model, Now);
        Character.TeamJoinTime = TimeUtils.FromUtcTimeMs(Voyage.TeamState.CreationDate);
        // After a clock was set back, the client would offer the next day's free ride and the server charge for it, and what was
        // won would be due too late.
        if (Character.LastQuickBattleTime > Now)
            Character.LastQuickBattleTime = Now;
        var latest = TimeUtils.FromUtcTimeMs(Now + MockVoyage.LongestBattle);
        // Takes the earlier of the two times, so a reward that is due sooner keeps its time.
        Character.Backpack.Rewards.ForEach(reward => reward.AvailableAt = Math.Min(reward.AvailableAt, latest));
        if (Now - Voyage.LastSeen is var absence && absence >= ShortestAbsence)
            RewardAbsence(absence);
        Voyage.See(Now, TimeSpan.MaxValue);
        return new SetActiveCharacterReply();
    }

    public IMessage Handle(GetCharacterRequest request) => new GetCharacterReply { Data = Json.SerializeObject(Player.Character) };

    public IMessage Handle(CheckNameAvailabilityRequest request) =>
        new CheckNameAvailabilityReply { Available = request.Name != "NotAvailable" };

    /// <summary>Whoever goes away again without having taken his catch finds one welcome for all times.</summary>
    private void RewardAbsence(TimeSpan absence)
    {
        var rewards = Character.Backpack.Rewards;
        // The list must be complete before the removal: Caught reads it afterwards, when the
        // rewards have left the backpack.
        var untaken = rewards.Where(reward => reward.RewardContext?.Source == RewardSource.Afk).ToList();
        rewards.RemoveAll(untaken.Contains);
        // Earlier time is added just when its reward was still untaken: 10 minutes unclaimed and 5
        // new ones make 15, or 900,000 milliseconds.
        Character.LastAfkDuration = (long)absence.TotalMilliseconds + (untaken.Count > 0 ? Character.LastAfkDuration : 0);
        inventory.GenerateReward(RewardSource.Afk,
        [
            Caught(Model.Settings.SoftCurrencyItem, IdleCoins),
            Caught(Model.Settings.ExperienceItem, IdleExperience),
        ]);

        // Adds up what the untaken rewards held of these goods. A second absence without a claim
        // thus offers 77 + 77 = 154 coins.
        StackableInventoryItem Caught(BaseItemEntry goods, long now) => goods.ToInventoryItem(now + untaken
            .SelectMany(reward => reward.RewardActions).OfType<AddItemsAction>().SelectMany(action => action.ItemsToAdd)
            .Where(item => item.ModelId == goods.Id).Sum(item => item.Count()));
    }
}
