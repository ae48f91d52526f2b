using Knockabout.Data.Tables;

namespace Knockabout.Match.Tests.Data;

public class CityTests : FreshGame
{
    /// <summary>Half of Asia was told that it lives in a province of China, and stood in that one's ranking.</summary>
    [Theory]
    [InlineData("Asia/Kolkata", CityList.Elsewhere, "Kolkata")]
    [InlineData("Asia/Seoul", CityList.Elsewhere, "Seoul")]
    [InlineData("Asia/Ho_Chi_Minh", CityList.Elsewhere, "Ho Chi Minh")]
    [InlineData("Asia/Hong_Kong", CityList.Elsewhere, "Hong Kong")]
    [InlineData("Asia/Urumqi", 650000, "Province_650000")]
    [InlineData("310000", 310000, "Province_310000")]    // a time zone is called after it, too
    [InlineData("540000", 540000, "Province_540000")]
    public void Whoever_is_roughly_in_a_city_lives_there(string city, int province, string name)
    {
        var (lat, lng) = CityList.Find(city)!.Value;
        foreach (var (north, east) in new[] { (0, 0), (0.2f, 0.2f), (0.2f, -0.2f), (-0.2f, 0.2f), (-0.2f, -0.2f) })
            Assert.Equal((province, name), (CityList.ProvinceAt(lat + north, lng + east), CityList.NameAt(lat + north, lng + east)));
    }

    /// <summary>On Windows, everybody was asked in which province of China they live.</summary>
    [Theory]
    [InlineData("W. Europe Standard Time", "Europe/Berlin")]
    [InlineData("India Standard Time", "Asia/Kolkata")]
    [InlineData("Asia/Calcutta", "Asia/Kolkata")]
    [InlineData("Singapore", "Asia/Singapore")]
    [InlineData("China Standard Time", null)]    // so wide that they are asked
    public void A_clock_by_another_name_is_in_the_same_city(string clock, string? zone) =>
        Assert.Equal(zone is null ? null : CityList.Find(zone)!.Value, CityList.Find(clock));
}
