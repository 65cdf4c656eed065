using Google.Protobuf;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockCharacterHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<AddCharacterRequest>, IMockRequestHandler<SetActiveCharacterRequest>,
    IMockRequestHandler<GetCharacterRequest>, IMockRequestHandler<CheckNameAvailabilityRequest>
{
    private const int IdleCoins = 77, IdleExperience = 33;

    private static readonly DateTime TeamJoinTime = new(2023, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public IMessage Handle(AddCharacterRequest request)
    {
        if (request.Name.Length > Model.Settings.MaxCharNameLength)
            return InvalidArgument("Invalid name");

        var id = MockIds.New("LocalCharacter_");
        Server.Characters.Add(CharacterState.CreateNew(id, Player.Id, request.Name, request.Gender, request.ClassType, Model));
        Server.UpdateCharactersSummary(Player, Model);
        return new AddCharacterReply { CharacterId = id };
    }

    public IMessage Handle(SetActiveCharacterRequest request)
    {
        Player.Character = Server.Characters.First(character => character.Id == request.CharacterId);
        inventory.GenerateReward(RewardSource.Afk,
        [
            new StackableInventoryItem(Model.Settings.SoftCurrencyItem.Id, IdleCoins),
            new StackableInventoryItem(Model.Settings.ExperienceItem.Id, IdleExperience),
        ]);
        Character.LastAfkDuration = Rng.Range(10, 10_000) * 1000L;
        Character.TeamJoinTime = TimeUtils.FromUtcTimeMs(TeamJoinTime);
        return new SetActiveCharacterReply();
    }

    public IMessage Handle(GetCharacterRequest request) => new GetCharacterReply { Data = Json.SerializeObject(Player.Character) };

    public IMessage Handle(CheckNameAvailabilityRequest request) =>
        new CheckNameAvailabilityReply { Available = request.Name != "NotAvailable" };
}
