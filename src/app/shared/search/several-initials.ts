/**
 * Characters that are commonly read in several ways, each with all its initials, and a few exclamations whose reading is
 * written in several ways but has one initial. Readings that hardly occur stay out: the search tries only the first place
 * where a text can begin to match, so a letter too many hides what stands further on.
 */
export const SEVERAL_INITIALS =
  '丁DZ万WM且QJ乇TZ乐YL乘SC乜NM乾QG亟JQ仇CQ仡GY会HK传CZ伺SC伽QJG佚YD便BP俟SQ倘TC傳CZ僮TZ兹ZC冯FP刨BP券QX刹CS剡YS剿JC勦JC匙CS匮KG区QO區QO卒ZC单SDC卡KQ' +
  '厦SX厶SM参CS參CS句JG叨DT召ZS吁XY吓XH吖AY吡BP否FP吭KH吲YS呃E呒FM呔DT呕O呲CZ呴HX呷XG咀JZ咖KG咭JXQ咯GLK咳KH哎A哏GH哕YH哜JZ哦WOE哿GJ唉A唔WN啁ZT啊A啐CQ' +
  '喋DZ喏NR喔WO單SDC喳ZC嗄AS嗌AY嗒DT嗯E嗳A嗷A嘏GJ嘬ZC噢O噱JX嚇XH嚣XA囝JN圈QJ圜HY圩WX圻QY坻DC垸YH埏SY埔PB堇JQ堋PB堡BP壳KQ夹JG夾JG奇QJ妃FP姣JX宓MF宕DT' +
  '宿SX尉WY尢WY尿NS屏PB属SZ屬SZ峒DT峙ZS峤QJ巷XH帑TN幢ZC廈SX廑JQ弄NL強QJ弹DT强QJ彈DT彷PF忪SZ忾KX恶EW悝KL惓QJ惝CT惡EW戆GZ戌XQ戛JG扁BP扒PB扛KG折ZS拗AN' +
  '拚PF括KG提TD攒ZC攢ZC於YW旰GH晟SC曝PB曾CZ會HK朐QXC朝CZ术SZ杓SB枋FB枞CZ枸GJ柢DC查CZ栅ZS栎LY栖QX栝GK校XJ桡RN桧GH棣DT椎ZC椹SZ楂ZC樂YL檜GH欸E欹QY歙XS' +
  '殖ZS殼KQ氏SZ汤TS汶WM沈SC沌DZ沓TD泊BP泌MB泷LS浒HX浚JX涡WG渑MS渦WG湫QJ湯TS溃KH漯LT潢HG潰KH澄CD澍SZ澹DT濞BP炅JG焘TD焯CZ犍JQ犴AH率LS玟MW玢BF町TD畜CX' +
  '番FP疟NY瘧NY盛SC省SX睥PB瞿QJ砉HX碣JY磅BP禅CS禪CS禺YO秘MB稽JQ窕TY窨YX竺ZD筠YJ箐JQ粘ZN系XJ給JG綸LG繁FP繇YZ繫XJ纤XQ纥HG纰PB纶LG给JG缉JQ缊WY缪ML耆QS' +
  '耙PB脯PF腌YA膀BP膻SD臭CX艽JQ艾AY芘BP苕ST苣JQ苴JC茄QJ茈ZC茜QX荑YT荠QJ荥YX荨QX莘SX莞WG莩PF莶XL菀WY菹ZJ葚SR蔓MW蔚WY蕃FB藏CZ虾XH蚣GZ蛇SY蛤HG蛸XS蝤YQ' +
  '蝦XH螫SZ行XH袷QJ裨BP裳SC裼TX褚CZ覃QT見JX见JX解JX調DT識SZ识SZ诒YD诶E调DT谌CS谷GY貉HM賈JG贾JG趄JQ蹊XQ軋YZG车CJ轧YZG辗ZN辟PB邪XY郄QX郇HX郗CX郦LZ酢CZ' +
  '重ZC鐺DC钭TD钯BP钿DT铅QY铛DC铤TD铫YDT镉GL镐GH镡TCX長CZ长CZ阏EY阚KH阽YD阿AE陂BP降JX隗WK隳HD靓LJ鞘QS韫YW颈JG颉JX颌HG颤CZ饧TX馮FP馱TD驮TD骀DT骠PB鬲GL' +
  '鲑GX鳜JG鹄HG鹘HG麇JQ龈YK龜QJG龟QJG';
