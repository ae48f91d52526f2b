// Writes the badges: StaticData/Badge.json and BadgePrice.json, their items in Item.json, and Texts/badges.tsv.
//   dotnet run make/Badges.cs
// An id is kind, attribute and grade: 1203 is the second attack badge in its third grade.

using System.Globalization;
using System.Text.RegularExpressions;

// What a grade adds to its attribute. A point is worth 0.2 % of health, so thirty seats full of one badge give 18 %.
double[] points = [0.5, 1, 1.5, 2, 3];
// Goes by grade like points and grades, so a sixth grade needs an entry in each of the three.
// Every amount divides by 5, which keeps the 6/5 and 4/5 below exact: 50 gives 60, 50 and 40. The
// quarter is rounded down, 50 to 12.
int[] coins = [50, 120, 250, 500, 1000];
string[] grades = ["I", "II", "III", "IV", "V"];
// In the order of the groups in badges, whose place also gives the id its thousands.
string[] kinds = ["attack", "defense", "prop"];

// A second attribute gets half the points.
(string Columns, string Icon, string Key, string Name, string Text)[][] badges =
[
    [
        ("patk crt", "Fist", "Boxer", "Boxer|小拳王", "Your punches land a little harder. So does the apology.|出拳更重一点，道歉也更诚恳一点。"),
        ("hatk cdmg", "Head-butt", "Skull", "Thick skull|铁头", "Your head-butts hurt more. Questions later.|头槌撞人更疼，有话待会儿再说。"),
        ("crt", "Dice", "Sock", "Lucky die|幸运骰子", "More lucky hits. It was never loaded, honest.|更容易打出暴击，绝对没灌铅。"),
        ("cdmg", "Dizzy", "Bang", "Big bang|砰砰响", "A lucky hit becomes a very lucky hit.|暴击变成超级大暴击。"),
        ("skillGauge", "Bolt", "Bee", "Busy bee|小蜜蜂", "Your great skill is ready sooner. Bzzz.|大招攒得更快，嗡嗡嗡。")
    ],
    [
        ("hp", "Heart", "Stuffing", "Extra stuffing|多塞棉花", "More of you to knock out.|棉花多了，想打晕你就难了。"),
        ("mspd", "Spring", "Soles", "Springy soles|弹弹鞋底", "You run further before you need a rest, mostly in the right direction.|跑得更远才会喘，方向大致正确。"),
        ("recover", "Clock", "Riser", "Early riser|早起鸟", "Back on your feet before they find the edge.|还没被扛到台边，你已经醒了。"),
        ("acrt", "Eye", "Brow", "Raised eyebrow|早有防备", "Fewer lucky hits on you: you saw them coming.|更少挨暴击，你早就料到了。"),
        ("acdmg", "Shield", "Cushion", "Inner cushion|贴身软垫", "Lucky hits hurt less. You may also be sat on.|挨暴击没那么疼，还能当坐垫。")
    ],
    [
        ("bombPower", "Bomb", "Fuse", "Short fuse|短引线", "Bigger bangs, same excuse.|爆炸更大，借口照旧。"),
        ("trapPower", "Banana peel", "Prank", "Prankster|恶作剧", "Your traps hurt more. They never learn.|陷阱更疼，对手还从不长记性。"),
        ("gunPower", "Target", "Paw", "Steady paw|稳爪子", "Toy guns push harder. Plungers stick longer.|玩具枪更有劲，马桶塞粘得更久。"),
        ("equipPower", "Magnet", "Belt", "Tool belt|工具腰带", "Hammers and jet packs last longer, shoes land harder.|锤子和喷气背包更耐用，弹簧鞋踩得更重。"),
        ("buffPower", "Giant", "Sip", "Big sip|大口喝", "Potions last longer if you don't spill them.|药水只要不洒，效果就更久。")
    ]
];

List<string> rows = [], items = [], texts = [];
for (int kind = 0; kind < badges.Length; kind++)
    for (int attribute = 0; attribute < badges[kind].Length; attribute++)
    {
        // The place in the group is the hundreds of the id, so a badge put in the middle renumbers
        // those after it. A tenth would run into the ids of the next kind.
        var badge = badges[kind][attribute];
        // All grades share this text. The bar becomes the tab between English and Chinese; a
        // second bar would make a fourth cell, which make/Language.cs refuses.
        texts.Add($"Badge_{badge.Key}Text\t{badge.Text.Replace('|', '\t')}");
        for (int grade = 0; grade < grades.Length; grade++)
        {
            // The last badge of the last kind in its first grade is 3000 + 500 + 1 = 3501, named
            // Badge_Sip1. The name is also the key of its text.
            var (id, name) = ((kind + 1) * 1000 + (attribute + 1) * 100 + grade + 1, $"Badge_{badge.Key}{grade + 1}");
            // The grade has to follow both names: "Boxer|小拳王" becomes "Boxer III", a tab and "小拳王
            // III".
            texts.Add($"{name}\t{badge.Name.Replace("|", $" {grades[grade]}\t")} {grades[grade]}");
            rows.Add($$"""{"ID":{{id}},"badgeName":"{{name}}","badgeType":"{{kinds[kind]}}","badgeLevel":{{grade + 1}},{{Bonuses(badge.Columns, points[grade])}}}""");
            // ID stays the first column, as the sorting of Item goes by the first number in a
            // line. The quarter here equals sellNum in BadgePrice.
            items.Add($$"""{"ID":{{id}},"itemName":"{{name}}","itemText":"Badge_{{badge.Key}}Text","quality":{{grade + 1}},"gainMethods":"Way_Badge","itemIcon":"badges/{{badge.Icon}} {{grade + 1}}","stackState":true,"maxStackNumber":999,"quantityLimit":-1,"itemType":"badge","sellType":"10001","packagePrice":{{coins[grade] / 4}},"deleteWhileEmpty":true}""");
        }
    }

Write("Badge", rows);
// The three prices are those of attack, defence and prop badges.
Write("BadgePrice", coins.Select((price, i) => $$"""{"level":{{i + 1}},"buyID":10001,"buyNum1":{{price * 6 / 5}},"buyNum2":{{price}},"buyNum3":{{price * 4 / 5}},"sellID":10001,"sellNum":{{price / 4}}}"""));
// Old badges go out before the new ones come in, so a second run doubles nothing and a badge
// deleted above disappears here too. They are known by this exact spelling of itemType, without
// spaces.
Write("Item", Lines("Item").Where(line => !line.Contains("\"itemType\":\"badge\"")).Concat(items).OrderBy(line => int.Parse(Regex.Match(line, "\\d+").Value)));
// The names reach Language.json only when make/Language.cs runs after this.
File.WriteAllLines("Texts/badges.tsv", texts);

// "patk crt" with 1.5 points gives "patk":1.5,"crt":0.75. The invariant culture keeps the decimal
// point, since a comma would break the JSON.
static string Bonuses(string columns, double points) =>
    string.Join(',', columns.Split(' ').Select((column, i) => string.Create(CultureInfo.InvariantCulture, $"\"{column}\":{points / (i + 1)}")));

// Counts on one row a line, as Write leaves them. The comma goes because Write puts its own
// between rows.
static IEnumerable<string> Lines(string table) => File.ReadAllLines($"StaticData/{table}.json").Where(line => line.StartsWith('{')).Select(line => line.TrimEnd(','));

static void Write(string table, IEnumerable<string> rows) => File.WriteAllText($"StaticData/{table}.json", $"[\n{string.Join(",\n", rows)}\n]\n");
