/*
 * Boarding checks the way, the leader and the fare, then either sets off at once or seats a driver
 * in the passenger's team and keeps a Ride in _waiting. Pass counts these rides down; Go only sets
 * the time left to zero, so the departure itself comes with the next Pass. Dismiss always precedes
 * SetOff for a waiting ride, which takes the driver out of the team before the passenger travels.
 * The fare is checked at boarding but paid only in SetOff.
 */
using System.Globalization;

namespace Server;

/// <summary>Carriages and airships. Whoever drives one waits in the team of his
/// passengers until the time is up, or somebody tells him to go.</summary>
internal sealed class Rides(World world) : Topic(world)
{
    private readonly List<Ride> _waiting = [];

    private sealed class Ride(NpcDefine row, Player driver, Player passenger, bool isTeamForRide)
    {
        public readonly NpcDefine Row = row;
        public readonly Player Driver = driver, Passenger = passenger;
        public readonly bool IsTeamForRide = isTeamForRide;

        /// <summary>Whoever has gone elsewhere meanwhile isn't waited for.</summary>
        public readonly long Map = passenger.Role.map;
        public double Left = row.airBusArg?.waittime ?? 0;
    }

    [Word("joinBus", "joinAirPlan")]
    internal IEnumerable<SprotoTypeBase> Board(Player player, Talk talk)
    {
        if (talk.Npc.airBusWay.OrEmpty().Count == 0)
            return [Tell(TextId.NotOpenYet)];
        if (player.Role.IsLed)
            return [Tell(TextId.LeaderGoesFirst)];
        if (!Bag.Affords(player, talk.Npc.Fare))
            return [];

        // Whoever asks again doesn't want to wait any longer.
        var former = _waiting.Find(other => other.Passenger == player);
        if (former != null)
            Dismiss(former);
        var driver = People.Person(talk.Npc);
        driver.name = talk.Npc.Name;
        // Whether the player has a team must be noted before Seat gives him one: Dismiss decides
        // by it whether the team ends with the ride.
        var ride = new Ride(talk.Npc, new(World, driver) { IsScripted = true }, player, player.Team == null);
        // No companion rests for a driver: where they fill the team, he sets off at once.
        var companions = (player.Team?[0] ?? player).Partners.Values.Count(partner => partner.isBattle);
        // The former ride is already dismissed, but its row still tells whether he asked the same
        // driver twice. Seat stands last because it changes the team: it runs only if the ride
        // would really wait. A player without a team and with 2 fighting partners counts as 1 + 2
        // = 3.
        if (former?.Row.ID == talk.Npc.ID || ride.Left <= 0 || (player.Team?.Count ?? 1) + companions >= Teams.Largest
            || !World.Teams.Seat(player, ride.Driver))
            return SetOff(player, talk.Npc);
        _waiting.Add(ride);
        var left = ride.Left.ToString(CultureInfo.InvariantCulture);
        Player.Send(player.Followers, Tell(TextId.LeaderTakesRide, player.Role.name ?? "", talk.Npc.Name, left));
        return [Tell(TextId.RideBeginsSoon, left)];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Go(Player player, Role_BusAirGo.request q)
    {
        // The driver has to sit in the asking player's team, so nobody can send off the ride of
        // strangers by its number.
        if (_waiting.Find(ride => ride.Driver.Role.rid == q.busNpc && player.Team?.Contains(ride.Driver) == true) is { } ride)
            ride.Left = 0;
        return [];
    }

    internal override void Pass(double seconds)
    {
        // Dismiss removes from _waiting, so the loop runs over a copy.
        foreach (var ride in _waiting.ToList())
        {
            ride.Left -= seconds;
            var isOff = ride.Driver.Team?[0] != ride.Passenger || ride.Passenger.Role.map != ride.Map;
            // A passenger who isn't free when the time is up keeps his ride: Left sinks below zero
            // and each later Pass tries again. A ride that is off skips this wait and ends without
            // a fare.
            if (!isOff && (ride.Left > 0 || !IsFree(ride.Passenger)))
                continue;
            Dismiss(ride);
            foreach (var message in isOff ? [] : SetOff(ride.Passenger, ride.Row))
                ride.Passenger.Send(message);
        }
    }

    private void Dismiss(Ride ride)
    {
        _waiting.Remove(ride);
        // If others have joined meanwhile, the team outlives the ride and only the driver leaves.
        if (ride.IsTeamForRide && ride.Passenger.Team is { } team && team.TrueForAll(one => one == ride.Passenger || one == ride.Driver))
            Teams.End(team);
        else
            World.Teams.Leave(ride.Driver);
    }

    /// <summary>To the last stop of the way.</summary>
    private SprotoTypeBase[] SetOff(Player player, NpcDefine row)
    {
        // The money may have been spent during the wait; then the ride is already dismissed and
        // the player stays where he is.
        if (!World.Bag.Pay(player, row.Fare))
            return [];
        var end = row.airBusWay[^1];
        World.Walking.Travel(player, end.map, end.x, end.y);
        foreach (var (money, amount) in row.Fare)
            World.Walking.TellFare(player, money, amount);
        return [];
    }
}
