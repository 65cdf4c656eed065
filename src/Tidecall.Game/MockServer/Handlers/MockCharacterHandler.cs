using Google.Protobuf;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockCharacterHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<AddCharacterRequest>, IMockRequestHandler<SetActiveCharacterRequest>,
    IMockRequestHandler<GetCharacterRequest>, IMockRequestHandler<CheckNameAvailabilityRequest>
{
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
        Character.Backpack.Rewards.ForEach(reward => reward.AvailableAt = Math.Min(reward.AvailableAt, latest));
        if (Now - Voyage.LastSeen is var absence && absence >= ShortestAbsence)
            RewardAbsence(absence);
        return new SetActiveCharacterReply();
    }

    public IMessage Handle(GetCharacterRequest request) => new GetCharacterReply { Data = Json.SerializeObject(Player.Character) };

    public IMessage Handle(CheckNameAvailabilityRequest request) =>
        new CheckNameAvailabilityReply { Available = request.Name != "NotAvailable" };

    /// <summary>Whoever goes away again without having taken his catch finds one welcome for both times.</summary>
    private void RewardAbsence(TimeSpan absence)
    {
        var untaken = Character.Backpack.Rewards.RemoveAll(reward => reward.RewardContext?.Source == RewardSource.Afk);
        Character.LastAfkDuration = (long)absence.TotalMilliseconds + (untaken > 0 ? Character.LastAfkDuration : 0);
        inventory.GenerateReward(RewardSource.Afk,
        [
            new StackableInventoryItem(Model.Settings.SoftCurrencyItem.Id, IdleCoins * (untaken + 1)),
            new StackableInventoryItem(Model.Settings.ExperienceItem.Id, IdleExperience * (untaken + 1)),
        ]);
    }
}
